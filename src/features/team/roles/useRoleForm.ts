/*
 * Describes the sheet for one role to useRecordSheet: starting values, check, writes and texts.
 * Without a role the fields start empty, with the scope TENANT.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import type { Role } from '@/domain/people/roles/role';
import { roleWrites } from '@/domain/people/roles/roleQueries';

export const useRoleForm = (role: Role | undefined, onClose: () => void) =>
  useRecordSheet({
    record: role,
    writes: roleWrites,
    fields: {
      name: role?.name ?? '',
      description: role?.description ?? '',
      scope: role?.scope ?? 'TENANT',
    },
    // A blank description becomes null for an existing role and undefined for a new one; a blank
    // name stops the saving.
    read({ scope, ...fields }) {
      const name = fields.name.trim();
      if (!name) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      // A new role has nothing that would have to be emptied.
      return { name, scope, description: fields.description.trim() || (role ? null : undefined) };
    },
    texts: { created: 'Rol creado', changed: 'Rol actualizado', deleted: 'Rol eliminado' },
    onClose,
  });
