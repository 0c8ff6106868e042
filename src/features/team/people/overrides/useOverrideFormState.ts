/*
 * Holds the exception form and works out what may be offered and sent. The state keeps just what
 * was typed or picked; the permissions on offer, the branches within reach and the branch that
 * counts are derived on each render from the catalogue, the branches and the current user's own
 * grants. handleSubmit builds its input from those derived values and sends it through
 * useSheetWrites.
 */
import { useState } from 'react';
import { lastSecondIso } from '@/core/dates/calendarDate';
import { serviceNow } from '@/core/dates/serviceClock';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useBranches } from '@/domain/branches/branchQueries';
import { usePermissions } from '@/domain/people/permissions/permissionQueries';
import { useCreateUserOverride } from '@/domain/people/userAccessQueries';
import { expiryDateFromPreset } from './expiryPresets';
import { permissionGroups, permissionOptions } from './permissionChoices';

const EMPTY = {
  search: '',
  permissionId: '',
  granted: true,
  /** Empty for every branch. */
  branchId: '',
  reason: '',
  expiryPreset: '0',
  /** "YYYY-MM-DD", empty for good. */
  expiresAt: '',
};

export function useOverrideFormState({ user, onClose }: { user: User; onClose: () => void }) {
  const [form, setForm] = useState(EMPTY);
  // Merges into the latest state, so that two changes in a row don't undo each other.
  const change = (changes: Partial<typeof EMPTY>) => setForm((typed) => ({ ...typed, ...changes }));
  const catalog = usePermissions();
  const branches = useBranches();
  const ownGrants = useCurrentUserStore(({ permissions }) => permissions);
  const activeBranchId = useCurrentBranchId();
  const { mutateAsync: create } = useCreateUserOverride(user.id);
  const { failure, send, isRunning } = useSheetWrites(onClose);

  const { search, permissionId, granted, reason, expiresAt } = form;
  const selected = catalog.data?.find(({ id }) => id === permissionId);
  // Nobody gives what they don't have. Taking it away is another matter.
  const offered = (catalog.data ?? []).filter(({ key }) => !granted || key in ownGrants);
  // Also true while no permission is selected, which keeps the branch field hidden until then.
  const branchDisabled = !selected || selected.scope === 'TENANT_ONLY';
  // What somebody has in some branches they give in those only.
  const own = selected && granted ? ownGrants[selected.key] : null;
  // Null means no limit, a list means these branches only. A limited grant without branchIds gives
  // an empty list: no branch is left to choose, and a permission that takes a branch can't be
  // submitted.
  const reach = own?.scope === 'BRANCH_SCOPED' ? (own.branchIds ?? []) : null;
  const places = (branches.data?.items ?? []).filter(({ id }) => !reach || reach.includes(id));
  const nearest = places.find(({ id }) => id === activeBranchId) ?? places[0];
  // With a reach of A and B and nothing chosen, this is the active branch if it is A or B,
  // otherwise the first of places. Without a limit the form's value stands, and empty means
  // everywhere.
  const branchId = !reach || reach.includes(form.branchId) ? form.branchId : (nearest?.id ?? '');
  // Until the branches are read, "in those only" would go out as "everywhere".
  const isComplete = Boolean(selected && (!reach || branchDisabled || branchId));

  // Checks isComplete itself, because the reason field also submits from the keyboard, where the
  // button's disabled state doesn't help.
  function handleSubmit() {
    if (!isComplete) return;
    const note = reason.trim();
    // Spreading false or an empty string adds no key, so whatever isn't set is left out of the
    // input instead of being sent empty.
    const input = {
      permissionId,
      granted,
      ...(!branchDisabled && branchId && { branchId }),
      ...(note && { reason: note }),
      ...(expiresAt && { expiresAt: lastSecondIso(expiresAt) }),
    };
    void send(() => create(input), { doneText: 'Excepción aplicada' });
  }

  return {
    form,
    change,
    /** Not every permission can be limited to one branch. */
    setPermission: (id: string | null) => change({ permissionId: id ?? '', branchId: '' }),
    // Stores the preset for the chips together with the day it leads to, counted from the moment
    // of the choice: "7" picked on 1 March gives 8 March, even if the form is sent after midnight.
    setExpiry: (expiryPreset: string) =>
      change({
        expiryPreset,
        expiresAt: expiryDateFromPreset(expiryPreset, new Date(serviceNow())),
      }),
    choices: [catalog, branches],
    permissions: permissionOptions(permissionGroups(offered, search), selected),
    branches: places.map(({ id, name }) => ({ value: id, label: name })),
    branchId,
    mayBeEverywhere: !reach,
    isComplete,
    branchDisabled,
    failure,
    handleSubmit,
    isCreating: isRunning,
  };
}
