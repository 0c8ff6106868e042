import { serviceNow } from '@/core/dates/serviceClock';
import type { AddToastOptions } from '@/core/notices/addToast';
import { paidDepositText } from '@/domain/room/reservations/paidDepositText';
import type { Reservation } from '@/domain/room/reservations/types';
import { depositToReturn } from './depositToReturn';

/** For everybody but the one who is known to have cancelled: of several people, one returns the deposit. */
export const ASK_WHO_RETURNS = 'Antes de devolverlo, preguntá si otra persona ya lo hizo.';

type Cancelling = {
  /** Whether the service has confirmed it to this person. A colleague may have cancelled it, too. */
  isConfirmed: boolean;
  freeHours?: number;
};

/** What whoever cancels reads afterwards. */
export function cancelledNotice(
  reservation: Reservation,
  { isConfirmed, freeHours }: Cancelling,
): AddToastOptions {
  const paid = paidDepositText(reservation);
  return isConfirmed || !paid
    ? {
        title: 'Reserva cancelada',
        description: depositToReturn(reservation, serviceNow(), freeHours),
      }
    : {
        title: 'La reserva ya estaba cancelada',
        description: `${paid}. ${ASK_WHO_RETURNS}`,
        color: 'warning',
      };
}
