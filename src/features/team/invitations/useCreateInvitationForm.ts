/*
 * Keeps what is typed for a new invitation and derives the rest at each render: the branch, the
 * roles on offer and whether a branch is needed. submit checks the fields in turn and stops at the
 * first problem, which goes to refuse. Only a form that passes is sent, with onCreated as the step
 * that follows.
 */
import { useState } from 'react';
import { FieldProblem } from '@/core/forms/FieldProblem';
import { isEmail, NO_EMAIL } from '@/core/text/isEmail';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useBranches } from '@/domain/branches/branchQueries';
import { onlyBranchId } from '@/domain/branches/onlyBranchId';
import {
  branchScopedRoles,
  canSubmitInvitationForm,
  expiresInHoursFromDays,
  isMissingRequiredBranch,
  roleNeedsBranch,
  type TeamInvitation,
} from '@/domain/people/invitations/invitation';
import { useCreateTeamInvitation } from '@/domain/people/invitations/invitationQueries';
import type { Role } from '@/domain/people/roles/role';
import { useAssignableRoles } from '@/domain/people/roles/roleQueries';

const EMPTY = {
  email: '',
  /** As it was when it was chosen: the roles that a branch offers may come late, or lack it. */
  role: null as Role | null,
  branchId: null as string | null,
  expiresInDays: 7,
};

export function useCreateInvitationForm(onCreated: (invitation: TeamInvitation) => void) {
  const [typed, setTyped] = useState(EMPTY);
  const change = (changes: Partial<typeof EMPTY>) =>
    setTyped((before) => ({ ...before, ...changes }));
  const branches = useBranches({ isActive: true });
  // A picked branch wins. One that is filled in stays out of typed, so it is worked out anew when
  // the branches change.
  const form = { ...typed, branchId: typed.branchId ?? onlyBranchId(branches.data?.items) };
  const { email, role, branchId, expiresInDays } = form;

  const anywhere = useAssignableRoles();
  // Goes by the picked branch, not by one filled in. Until its roles arrive, those for anywhere
  // stand in, and before that an empty list.
  const there = useAssignableRoles(typed.branchId);
  const offered = branchScopedRoles(there.data ?? anywhere.data ?? []);
  // A chosen role that the list lacks goes in front, so the field can still show it: with A chosen
  // and B and C on offer, the options are A, B, C.
  const isHidden = role && !offered.some(({ id }) => id === role.id);
  const roles = isHidden ? [role, ...offered] : offered;

  const { mutateAsync: create } = useCreateTeamInvitation();
  const { failure, refuse, send, isRunning } = useSheetWrites();

  const needsBranch = roleNeedsBranch(role);
  const canSubmit = canSubmitInvitationForm({ email, roleId: role?.id ?? '' });

  function submit() {
    // The keyboard's submit key gets here even while the button is disabled.
    if (!canSubmit || !role) return;
    if (!isEmail(email)) return refuse(new FieldProblem('Correo', NO_EMAIL));
    if (isMissingRequiredBranch({ needsBranch, branchId })) {
      return refuse(new FieldProblem('Sucursal', 'Este rol requiere elegir una sucursal.'));
    }
    // A branch picked earlier is left out when the role needs none: spreading false or null adds
    // no field.
    const invitation = {
      email: email.trim().toLowerCase(),
      roleId: role.id,
      ...(needsBranch && branchId && { branchId }),
      expiresInHours: expiresInHoursFromDays(expiresInDays),
    };
    void send(() => create(invitation), { goOn: onCreated });
  }

  return {
    form,
    change,
    // Looks in roles and not in offered, so the role put in front can be found too. Null or an
    // unknown id clears the choice.
    setRole: (id: string | null) => change({ role: roles.find((one) => one.id === id) ?? null }),
    choices: [anywhere, branches],
    isLoading: anywhere.isLoading,
    roleOptions: roles.map(({ id, name }) => ({ value: id, label: name })),
    branchOptions: (branches.data?.items ?? []).map(({ id, name }) => ({ value: id, label: name })),
    needsBranch,
    canSubmit,
    failure,
    submit,
    isCreating: isRunning,
  };
}
