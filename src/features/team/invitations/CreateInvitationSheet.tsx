/*
 * Draws the form for a new invitation, while its values, options, checks and sending live in
 * useCreateInvitationForm. Each field hands its change to that hook and shows the value that comes
 * back, so the sheet keeps no state of its own. What follows a created invitation is up to the
 * caller, through onCreated.
 */
import type { TeamInvitation } from '@/domain/people/invitations/invitation';
import { Button, ChipGroup, FailureNote, FormSheet, Select, TextField } from '@/ui';
import { ChoicesProblem } from '../ChoicesProblem';
import { useCreateInvitationForm } from './useCreateInvitationForm';

type CreateInvitationSheetProps = {
  /**
   * The list page uses this to put the sheet with the code in place of the form.
   */
  onCreated: (invitation: TeamInvitation) => void;
  onClose: () => void;
};

export function CreateInvitationSheet({ onCreated, onClose }: CreateInvitationSheetProps) {
  const state = useCreateInvitationForm(onCreated);
  // form.branchId may be a branch that nobody picked, as the hook fills one in when onlyBranchId
  // finds it.
  const { form, change } = state;
  // The chips work with texts, so the days pass through String and Number: 7 selects "7", and a
  // press on "14" stores 14. The submit key of the address field calls the same submit as the
  // button, without regard to whether the button is disabled. The branch field is there only for a
  // role that needs one.
  return (
    <FormSheet title="Nueva invitación" onClose={onClose}>
      <TextField
        label="Correo del empleado"
        placeholder="ana@ejemplo.cl"
        autoFocus
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        value={form.email}
        onChangeText={(email) => change({ email })}
        onSubmitEditing={state.submit}
      />
      <ChoicesProblem lists={state.choices} />
      <Select
        label="Rol"
        placeholder={state.isLoading ? 'Cargando…' : 'Elegí un rol'}
        value={form.role?.id}
        options={state.roleOptions}
        onChange={state.setRole}
      />
      {state.needsBranch ? (
        <Select
          label="Sucursal"
          placeholder="Elegí la sucursal"
          value={form.branchId}
          options={state.branchOptions}
          onChange={(branchId) => change({ branchId })}
        />
      ) : null}
      <ChipGroup
        label="Vence en"
        value={String(form.expiresInDays)}
        options={LIFETIMES}
        onChange={(days) => change({ expiresInDays: Number(days) })}
      />
      <FailureNote failure={state.failure} />
      <Button
        title="Crear invitación"
        disabled={!state.canSubmit}
        loading={state.isCreating}
        onPress={state.submit}
      />
    </FormSheet>
  );
}

/** In days. */
const LIFETIMES = [
  { value: '1', label: '1 día' },
  { value: '3', label: '3 días' },
  { value: '7', label: '7 días' },
  { value: '14', label: '14 días' },
  { value: '30', label: '30 días' },
];
