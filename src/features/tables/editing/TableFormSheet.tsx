/*
 * Creates a table, or edits and deletes an existing one, depending on whether table is given.
 * useTableForm holds the fields and the submit that the inputs and buttons share; each input hands
 * back just its own field as a change. The bookings and the current list of tables go into texts
 * instead: the hint beside the switch and the question asked before a deletion.
 */
import { useBranches } from '@/domain/branches/branchQueries';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import { useTables } from '@/domain/room/tables/tableQueries';
import type { DiningTable } from '@/domain/room/tables/types';
import { FormSheet, MoneyTextField, RecordActions, Select, SwitchRow, TextField } from '@/ui';
import { useTableBookings } from './useTableBookings';
import { useTableForm } from './useTableForm';

type TableFormSheetProps = { table?: DiningTable; onClose: () => void };

export function TableFormSheet({ table, onClose }: TableFormSheetProps) {
  const { fields, change, ...form } = useTableForm(table, onClose);
  const bookings = useTableBookings(table);
  const { data: tables } = useTables(table !== undefined);
  // Prefers the entry in the current list to the prop, as an order may have come in since the
  // sheet was opened. It is undefined for a new table or while the list loads, and seatedGuests
  // then has nothing to tell.
  const asItIs = tables?.find(({ id }) => id === table?.id);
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
      <MoneyTextField
        label="Comensales"
        placeholder="4"
        value={fields.seats}
        onChangeText={(seats) => change({ seats })}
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
        hint={(!fields.isActive && bookings) || 'Visible en el salón'}
        value={fields.isActive}
        onValueChange={(isActive) => change({ isActive })}
      />
      <RecordActions
        submitLabel={table ? 'Guardar cambios' : 'Crear mesa'}
        form={form}
        deletion={
          table && {
            ...DELETION,
            message: [DELETION.message, seatedGuests(asItIs), bookings]
              .filter(Boolean)
              .join('\n\n'),
          }
        }
      />
    </FormSheet>
  );
}

type BranchFieldProps = { branchId: string | null; onChange: (branchId: string | null) => void };

/** Nobody is asked for the only branch there is. */
function BranchField({ branchId, onChange }: BranchFieldProps) {
  // Until the branches arrive the list is empty, which hides the field for a table that has a
  // branch. Without a branch the select stays, even if there is just one to pick.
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

/** The service refuses to delete a table with an open account. Theirs isn’t one before somebody accepts it. */
function seatedGuests({ toAccept = [], managedVisit }: Partial<DiningTable> = {}) {
  // Waiting orders take precedence over the open visit, since their sentence already says that
  // people are seated.
  if (toAccept.length === 0) {
    return managedVisit ? 'Tiene una visita abierta por QR: puede que haya gente sentada.' : '';
  }
  const orders = toAccept.map(onlineOrderLabel).join(', ');
  return `Hay gente sentada que pidió por QR (${orders}) y espera que lo acepten. Sin la mesa, su cuenta no se ve en el salón: cobrala antes.`;
}

/**
 * The message is the fixed first paragraph; what seatedGuests and the bookings add follows after
 * blank lines, and empty parts are dropped.
 */
const DELETION = {
  title: 'Eliminar mesa',
  message:
    'Desaparece del plano del salón y del QR que la apunta. Si tiene una cuenta abierta, cerrala antes.',
};
