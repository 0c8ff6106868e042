/*
 * Draws the sheet in which a person is given one permission, or has it taken away, regardless of
 * their role. It keeps no state of its own: useOverrideFormState holds the form, narrows the
 * options and sends the result. Simple fields report through change, but the permission and the
 * expiry have their own setters, because each of them also sets a second field.
 */
import type { User } from '@/core/session/types';
import { userLabel } from '@/domain/people/userNames';
import { Button, ChipGroup, FailureNote, FormSheet, Select, SwitchRow, TextField } from '@/ui';
import { ChoicesProblem } from '../../ChoicesProblem';
import { EXPIRY_PRESETS } from './expiryPresets';
import { useOverrideFormState } from './useOverrideFormState';

/**
 * The section that opens this sheet mounts it only while it is open, so closing it drops the form
 * and the next opening begins with an empty one.
 */
export function OverrideFormSheet({ user, onClose }: { user: User; onClose: () => void }) {
  const state = useOverrideFormState({ user, onClose });
  // The form keeps empty strings where the selects expect null, hence the conversions in both
  // directions. The branch select shows state.branchId and not form.branchId, because the hook may
  // put another branch in place of the chosen one. It can be cleared only if mayBeEverywhere, as
  // an empty branch means all of them.
  const { form, change } = state;
  return (
    <FormSheet
      title="Excepción de permiso"
      description={`Para ${userLabel(user)}`}
      onClose={onClose}
    >
      <ChoicesProblem lists={state.choices} />
      <TextField
        label="Buscar permiso"
        placeholder="Ej. producto, caja, reembolso…"
        autoCapitalize="none"
        autoCorrect={false}
        value={form.search}
        onChangeText={(search) => change({ search })}
      />
      <Select
        label="Permiso*"
        placeholder="Elegí un permiso"
        value={form.permissionId || null}
        options={state.permissions}
        onChange={state.setPermission}
      />
      <SwitchRow
        label={form.granted ? 'Concede el permiso' : 'Revoca el permiso'}
        hint={
          form.granted
            ? 'Se lo damos aunque su rol no lo tenga.'
            : 'Se lo quitamos aunque su rol sí lo tenga.'
        }
        value={form.granted}
        onValueChange={(granted) => change({ granted })}
      />
      {state.branchDisabled ? null : (
        <Select
          label="¿Solo en una sucursal?"
          placeholder="En todas"
          value={state.branchId || null}
          options={state.branches}
          allowClear={state.mayBeEverywhere}
          onChange={(branchId) => change({ branchId: branchId ?? '' })}
        />
      )}
      <ChipGroup
        label="Vence"
        value={form.expiryPreset}
        options={EXPIRY_PRESETS}
        onChange={state.setExpiry}
      />
      <TextField
        label="Motivo"
        placeholder="Queda en la auditoría (opcional)"
        value={form.reason}
        onChangeText={(reason) => change({ reason })}
        onSubmitEditing={state.handleSubmit}
      />
      <FailureNote failure={state.failure} />
      <Button
        title="Aplicar excepción"
        disabled={!state.isComplete}
        loading={state.isCreating}
        onPress={state.handleSubmit}
      />
    </FormSheet>
  );
}
