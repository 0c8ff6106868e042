/*
 * Joins what the people at work may do with what the reservation's state allows, and gives one
 * flag for each action. An action is offered only where both sides agree. `isConfirmBlocked` goes
 * with an offered confirmation, so whoever shows the button has to read both flags.
 */
import {
  canChargeNoShowFee,
  canChargeReservationDeposit,
  canSeatReservation,
  isConfirmBlockedByDeposit,
  isNoShowFeePending,
  isReservationCancellable,
  isReservationConfirmable,
  isReservationDepositPending,
  isReservationNoShowable,
} from '@/domain/room/reservations/reservationActions';
import type { Reservation } from '@/domain/room/reservations/types';

type ReservationRights = {
  canEdit: boolean;
  canConfirm: boolean;
  canSeat: boolean;
  canCancel: boolean;
};

/** What a reservation allows these people to do with it now. */
export function offeredActions(reservation: Reservation, rights: ReservationRights) {
  const { status } = reservation;
  const { canEdit, canConfirm, canSeat, canCancel } = rights;
  // Two results need it: a pending reservation with an unpaid deposit gives `confirm` and
  // `isConfirmBlocked` together, while people without the right to confirm get neither.
  const confirm = canConfirm && isReservationConfirmable(status);
  return {
    confirm,
    checkIn: canSeat && canSeatReservation(status),
    edit: canEdit && isReservationCancellable(status),
    chargeDeposit: canChargeReservationDeposit(rights) && isReservationDepositPending(reservation),
    chargeNoShowFee: canChargeNoShowFee(rights) && isNoShowFeePending(reservation),
    noShow: canCancel && isReservationNoShowable(status),
    cancel: canCancel && isReservationCancellable(status),
    isConfirmBlocked: confirm && isConfirmBlockedByDeposit(reservation),
  };
}
