/*
 * Sets up the record sheet that creates a table, or changes the one it is given. The fields start
 * from the table or, without one, from defaults such as four seats and the current branch. `read`
 * turns them back into a record to write, or into a problem with the first field that fails.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { tableWrites } from '@/domain/room/tables/tableEditing';
import type { DiningTable } from '@/domain/room/tables/types';

export function useTableForm(table: DiningTable | undefined, onClose: () => void) {
  const activeBranchId = useCurrentBranchId();
  return useRecordSheet({
    record: table,
    writes: tableWrites,
    fields: {
      code: table?.code ?? '',
      // Some are stored without any.
      seats: table ? String(table.seats || '') : '4',
      area: table?.area ?? '',
      locationId: table?.locationId ?? activeBranchId,
      isActive: table?.isActive ?? true,
    },
    read({ code, seats, area, locationId, isActive }) {
      if (!code.trim()) return new FieldProblem('Código', 'El código es obligatorio.');
      // An empty field passes, since a table may have no number of seats, while `0` or `00` is
      // refused.
      if (seats && Number(seats) === 0)
        return new FieldProblem('Comensales', 'Una mesa tiene lugar para un comensal o más.');
      if (!locationId)
        return new FieldProblem(
          'Sucursal',
          'Elegí la sucursal: sin ella la mesa no puede tener su código QR.',
        );
      // Empty seats leave their key out, whereas an empty area becomes null.
      return {
        code: code.trim(),
        ...(seats && { seats: Number(seats) }),
        area: area.trim() || null,
        locationId,
        isActive,
      };
    },
    // A table without a branch gets the one that the form shows.
    alongWith: (changes, { locationId }) =>
      table?.locationId ? changes : { ...changes, locationId },
    onClose,
    texts: {
      created: 'Mesa creada',
      changed: 'Mesa actualizada',
      deleted: 'Mesa eliminada',
      notCreated: 'No se pudo crear la mesa.',
      notChanged: 'No se pudieron guardar los cambios.',
      notDeleted: 'No se pudo eliminar la mesa.',
    },
  });
}
