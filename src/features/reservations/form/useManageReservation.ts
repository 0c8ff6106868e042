import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { ReservationValues } from '@/domain/room/reservations/checkReservation';
import {
  useCreateReservation,
  useUpdateReservation,
} from '@/domain/room/reservations/reservationMutations';

type Changes = { [Field in keyof ReservationValues | 'date' | 'time' | 'stay']?: unknown };

/** Saves one reservation, or makes one where there is no id. */
export function useManageReservation(id: string | undefined) {
  const creating = useCreateReservation();
  const updating = useUpdateReservation(id ?? '');
  const isMounted = useIsMounted();
  const { run } = useOneAtATime();

  /** Answers whether the form has done its work; a failure has been announced. */
  async function submit(values: ReservationValues, changes: Changes) {
    if (id && Object.keys(changes).length === 0) return true;
    const write = () =>
      id
        ? updating.mutateAsync(changesOf(values, changes))
        : creating.mutateAsync(newReservation(values));
    const saved = await run(write).catch(() => undefined);
    if (!saved) return false;
    addToast({ title: id ? 'Reserva actualizada' : 'Reserva creada', color: 'success' });
    return isMounted();
  }

  return { submit, isPending: creating.isPending || updating.isPending };
}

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
