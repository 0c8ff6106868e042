/*
 * Saves what the reservation form holds, either as a new reservation or as changes to a known one.
 * Both kinds of write go through the same one-at-a-time runner, and their outcome comes back as a
 * boolean, so a failed write does not reject towards the form. An update sends just the fields
 * people touched. If the table turns out to be taken, it looks for another, asks once, and repeats
 * the same changes with the new table's id.
 */
import { useQueryClient } from '@tanstack/react-query';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { ReservationValues } from '@/domain/room/reservations/checkReservation';
import {
  isTableReserved,
  useCreateReservation,
  useUpdateReservation,
} from '@/domain/room/reservations/reservationMutations';
import type { Reservation } from '@/domain/room/reservations/types';
import { tableName } from '@/domain/room/tables/joinedTables';
import type { DiningTable } from '@/domain/room/tables/types';
import { listSummary, showDialog } from '@/ui';
import { findOtherTable } from './findOtherTable';

type Changes = { [Field in keyof ReservationValues | 'date' | 'time' | 'stay']?: unknown };

/** Saves a reservation, or makes one where there is none. */
export function useManageReservation(reservation: Reservation | undefined) {
  const id = reservation?.id;
  const client = useQueryClient();
  const creating = useCreateReservation();
  const updating = useUpdateReservation(id ?? '');
  const isMounted = useIsMounted();
  const { run, isRunning } = useOneAtATime();

  /** Where others have its table by then, people are asked once for another one. */
  async function update(known: Reservation, values: ReservationValues, changes: Changes) {
    const wanted = changesOf(values, changes);
    try {
      // Awaited inside the try, as without it a rejection would skip the catch below.
      return await updating.mutateAsync(wanted);
    } catch (error) {
      if (!isTableReserved(error)) throw error;
      const { partySize, startAt, endAt } = values;
      // The search uses the newly chosen party and times over the known reservation, as the stored
      // ones may no longer apply.
      const other = await findOtherTable(client, { ...known, partySize, startAt, endAt });
      // With no table to offer, or no form left to ask from, the refusal is announced and
      // rethrown.
      if (!other || !isMounted()) return tell(error);
      // Whoever declines has just read about the conflict in the dialog, so no toast follows.
      if (!(await askToMove(other))) throw error;
      // A second refusal is not asked about again: it goes to the toast and ends the attempt.
      return updating.mutateAsync({ ...wanted, tableId: other.id }).catch(tell);
    }
  }

  /** Answers whether the form has done its work; a failure has been announced. */
  async function submit(values: ReservationValues, changes: Changes) {
    // Untouched defaults are no reason to skip a creation, so this shortcut needs an id.
    if (id && Object.keys(changes).length === 0) return true;
    const write = () =>
      reservation
        ? update(reservation, values, changes)
        : creating.mutateAsync(newReservation(values));
    const saved = await run(write).catch(() => undefined);
    if (!saved) return false;
    addToast({ title: id ? 'Reserva actualizada' : 'Reserva creada', color: 'success' });
    // The toast appears even if the form has gone, but false then keeps the caller from acting for
    // it.
    return isMounted();
  }

  return { submit, isPending: isRunning };
}

/** The write has told of all other failures itself. */
function tell(error: unknown): never {
  if (isTableReserved(error)) showErrorToast(error);
  throw error;
}

function askToMove(table: DiningTable) {
  const name = `mesa ${tableName(table)}`;
  const seats = listSummary(table.seats, null, 'personas', 'persona');
  return showDialog({
    title: `¿La reserva pasa a la ${name}?`,
    message: `A esa hora su mesa ya está reservada. La ${name} es para ${seats}, y nadie la reservó.`,
    confirmLabel: `Pasar a la ${name}`,
    cancelLabel: 'Volver',
  });
}

/**
 * Empty optional texts are left out of a creation, whereas an update sends null for them to clear
 * what is stored.
 */
const newReservation = ({ customerPhone, tableId, notes, ...party }: ReservationValues) => ({
  ...party,
  ...(customerPhone && { customerPhone }),
  ...(tableId && { tableId }),
  ...(notes && { notes }),
});

/** Somebody else may have changed the rest. */
function changesOf(values: ReservationValues, changes: Changes) {
  const { customerName, customerPhone, partySize, startAt, endAt, notes } = values;
  // A new end with a start that somebody else has moved would make a stay that nobody chose.
  const isMoved = 'date' in changes || 'time' in changes || 'stay' in changes;
  return {
    ...('customerName' in changes && { customerName }),
    ...('customerPhone' in changes && { customerPhone: customerPhone || null }),
    ...('partySize' in changes && { partySize }),
    ...(isMoved && { startAt, endAt }),
    ...('notes' in changes && { notes: notes || null }),
  };
}
