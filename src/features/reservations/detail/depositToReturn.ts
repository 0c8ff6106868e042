import { formatCLP } from '@/core/money/money';
import { isReservationDepositPaid } from '@/domain/room/reservations/reservationActions';
import type { Reservation } from '@/domain/room/reservations/types';

const HOUR_MS = 60 * 60_000;

/** What cancelling leaves to do about a paid deposit, or an empty text. It is free until `freeHours` before the start. */
export function depositToReturn(
  reservation: Pick<Reservation, 'startAt' | 'depositAmount' | 'depositChargedAt'>,
  now: number,
  freeHours = 0,
) {
  if (!isReservationDepositPaid(reservation)) return '';
  const amount = formatCLP(reservation.depositAmount);
  const isLate = Date.parse(reservation.startAt) - now < freeHours * HOUR_MS;
  return isLate
    ? `Abono pagado ${amount}: ya pasó el plazo para cancelar sin cargo. Acordá con el cliente si se devuelve.`
    : `Hay que devolver el abono de ${amount}. Si es en efectivo, anotá el egreso en la caja.`;
}
