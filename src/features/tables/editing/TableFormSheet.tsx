import { useBranches } from '@/domain/branches/branchQueries';
import type { DiningTable } from '@/domain/room/tables/types';
import { FormSheet, RecordActions, Select, SwitchRow, TextField } from '@/ui';
import { useTableBookings } from './useTableBookings';
import { useTableForm } from './useTableForm';

type TableFormSheetProps = { table?: DiningTable; onClose: () => void };

export function TableFormSheet({ table, onClose }: TableFormSheetProps) {
  const { fields, change, ...form } = useTableForm(table, onClose);
  const bookings = useTableBookings(table);
  return (
    <FormSheet
      title={table ? 'Editar mesa' : 'Nueva mesa'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      <TextField
        label="Código / número*"
        placeholder="Ej. 12"
        autoFocus
        value={fields.code}
        onChangeText={(code) => change({ code })}
        onSubmitEditing={form.submit}
      />
      <TextField
        label="Comensales"
        placeholder="4"
        keyboardType="number-pad"
        value={fields.seats}
        onChangeText={(seats) => change({ seats: seats.replace(/\D/g, '') })}
        onSubmitEditing={form.submit}
      />
      <TextField
        label="Zona / salón"
        placeholder="Ej. Terraza (opcional)"
        value={fields.area}
        onChangeText={(area) => change({ area })}
        onSubmitEditing={form.submit}
      />
      <BranchField branchId={fields.locationId} onChange={(locationId) => change({ locationId })} />
      <SwitchRow
        label="Mesa activa"
        hint="Visible en el salón"
        value={fields.isActive}
        onValueChange={(isActive) => change({ isActive })}
      />
      <RecordActions
        submitLabel={table ? 'Guardar cambios' : 'Crear mesa'}
        form={form}
        deletion={
          table && {
            ...DELETION,
            message: [DELETION.message, bookings].filter(Boolean).join('\n\n'),
          }
        }
      />
    </FormSheet>
  );
}

type BranchFieldProps = { branchId: string | null; onChange: (branchId: string | null) => void };

/** Nobody is asked for the only branch there is. */
function BranchField({ branchId, onChange }: BranchFieldProps) {
  const branches = useBranches().data?.items ?? [];
  if (branchId && branches.length <= 1) return null;
  return (
    <Select
      label="Sucursal"
      placeholder="Elegí la sucursal"
      value={branchId}
      options={branches.map(({ id, name }) => ({ value: id, label: name }))}
      onChange={onChange}
    />
  );
}

const DELETION = {
  title: 'Eliminar mesa',
  message:
    'Desaparece del plano del salón y del QR que la apunta. Si tiene una cuenta abierta, cerrala antes.',
};
