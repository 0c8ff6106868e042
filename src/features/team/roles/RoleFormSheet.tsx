/*
 * Renders the sheet for creating or editing a role; the presence of `role` decides which. The
 * field values and the submit action live in useRoleForm, and each input passes just its own field
 * to `change`. The form's isChanged tells the sheet whether there is work that closing would lose.
 */
import { ROLE_SCOPE_OPTIONS, type Role } from '@/domain/people/roles/role';
import { ChipGroup, FormSheet, RecordActions, TextField } from '@/ui';
import { useRoleForm } from './useRoleForm';

type RoleFormSheetProps = {
  /** Missing for a new one. */
  role?: Role;
  onClose: () => void;
};

export function RoleFormSheet({ role, onClose }: RoleFormSheetProps) {
  const { fields, change, ...form } = useRoleForm(role, onClose);
  return (
    <FormSheet title={role ? 'Editar rol' : 'Nuevo rol'} hasWork={form.isChanged} onClose={onClose}>
      <TextField
        label="Nombre*"
        placeholder="Ej. Cajero"
        autoFocus
        value={fields.name}
        onChangeText={(name) => change({ name })}
        onSubmitEditing={form.submit}
      />
      <ChipGroup
        label="Alcance"
        options={ROLE_SCOPE_OPTIONS}
        value={fields.scope}
        onChange={(scope) => change({ scope })}
      />
      <TextField
        label="Descripción"
        placeholder="Opcional"
        multiline
        style={{ minHeight: 72 }}
        value={fields.description}
        onChangeText={(description) => change({ description })}
      />
      <RecordActions
        submitLabel={role ? 'Guardar cambios' : 'Crear rol'}
        form={form}
        deletion={role && !role.isSystem && DELETION}
      />
    </FormSheet>
  );
}

/**
 * Handed to RecordActions only for an existing role that is not a system one. For a new role the
 * expression gives undefined and for a system role false, so neither gets this text.
 */
const DELETION = {
  title: 'Eliminar rol',
  message:
    'Quien lo tuviera pierde esos permisos al instante, en todos los dispositivos donde tenga sesión abierta.',
};
