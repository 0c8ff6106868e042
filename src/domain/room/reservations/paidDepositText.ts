import { formatCLP } from '@/core/money/money';
import { isReservationDepositPaid } from './reservationActions';
import type { Reservation } from './types';

/** Empty where nothing was paid ahead. */
export const paidDepositText = (
  reservation: Pick<Reservation, 'depositAmount' | 'depositChargedAt'>,
) =>
  isReservationDepositPaid(reservation)
    ? `Abono pagado ${formatCLP(reservation.depositAmount)}`
    : '';
