import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useCreateTable, useDeleteTable, useUpdateTable } from '@/domain/room/tables/tableEditing';
import type { DiningTable, DiningTableInput } from '@/domain/room/tables/types';
import { actionErrorText } from '@/domain/sales/approvals/approvalErrors';

export function useTableForm(table: DiningTable | undefined, onClose: () => void) {
  const activeBranchId = useCurrentBranchId();
  const { fields, changes, change } = useRecordForm(fieldsOf(table, activeBranchId));
  const creating = useCreateTable();
  const updating = useUpdateTable();
  const deleting = useDeleteTable();
  const { error, setError, finish } = useSheetWrites();
  const { run } = useOneAtATime();
  const isPending = creating.isPending || updating.isPending;

  const send = (write: () => Promise<unknown>, done: string, fallback: string) =>
    void run(() =>
      finish(
        write(),
        () => {
          addToast({ title: done, color: 'success' });
          onClose();
        },
        (failure) => actionErrorText(failure, fallback),
      ),
    );

  function submit() {
    const { locationId } = fields;
    const input = { ...inputOf(fields), locationId };
    if (!input.code) return setError('El código es obligatorio.');
    if (!hasBranch(input)) {
      return setError('Elegí la sucursal: sin ella la mesa no puede tener su código QR.');
    }
    if (!table) {
      return send(() => creating.mutateAsync(input), 'Mesa creada', 'No se pudo crear la mesa.');
    }
    // A table without a branch gets the one that the form shows.
    const changed = touchedOnly(input, table.locationId ? changes : { ...changes, locationId });
    if (Object.keys(changed).length === 0) return onClose();
    send(
      () => updating.mutateAsync({ id: table.id, input: changed }),
      'Mesa actualizada',
      'No se pudieron guardar los cambios.',
    );
  }

  return {
    fields,
    change,
    error,
    submit,
    remove: (id: string) =>
      send(() => deleting.mutateAsync(id), 'Mesa eliminada', 'No se pudo eliminar la mesa.'),
    isPending,
    isDeleting: deleting.isPending,
  };
}

const fieldsOf = (table: DiningTable | undefined, activeBranchId: string | null) => ({
  code: table?.code ?? '',
  seats: String(table?.seats ?? 4),
  area: table?.area ?? '',
  locationId: table?.locationId ?? activeBranchId,
  isActive: table?.isActive ?? true,
});

const inputOf = ({ code, seats, area, isActive }: ReturnType<typeof fieldsOf>) => ({
  code: code.trim(),
  ...(seats && { seats: Number(seats) }),
  area: area.trim() || null,
  isActive,
});

const hasBranch = (
  input: Omit<DiningTableInput, 'locationId'> & { locationId: string | null },
): input is DiningTableInput => Boolean(input.locationId);
