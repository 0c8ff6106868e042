/*
 * Rules for which steps a reservation allows, judged by its status, its amounts and the user's
 * rights. They are pure checks that don't call for one another's conditions, so a caller has to
 * combine status, money and rights itself.
 */
import type { ServerAmount } from '@/domain/orders/types';
import type { Reservation, ReservationStatus } from './types';

export const isReservationConfirmable = (status: ReservationStatus) => status === 'PENDING';

/** The same reservations can be edited. */
export const isReservationCancellable = (status: ReservationStatus) =>
  status === 'PENDING' || status === 'CONFIRMED';

export const isReservationNoShowable = (status: ReservationStatus) => status === 'CONFIRMED';

/**
 * A pending reservation has to be confirmed before its party can be seated.
 */
export const canSeatReservation = (status: ReservationStatus) => status === 'CONFIRMED';

type Deposit = Pick<Reservation, 'depositAmount' | 'depositChargedAt'>;

/** In any status: a cancelled reservation may still owe its deposit. */
export const isReservationDepositPending = ({ depositAmount, depositChargedAt }: Deposit) =>
  isOwed(depositAmount) && !depositChargedAt;

/**
 * Looks at the deposit alone; whether the status allows confirming is for
 * isReservationConfirmable.
 */
export const isConfirmBlockedByDeposit = isReservationDepositPending;

/**
 * Not the opposite of pending: without a deposit, or with one of 0, both are false.
 */
export const isReservationDepositPaid = ({ depositAmount, depositChargedAt }: Deposit) =>
  isOwed(depositAmount) && Boolean(depositChargedAt);

type NoShowFee = Pick<Reservation, 'status' | 'noShowFeeAmount' | 'noShowFeeChargedAt'>;

/**
 * Unlike a deposit, the fee counts in one status only.
 */
export const isNoShowFeePending = ({ status, noShowFeeAmount, noShowFeeChargedAt }: NoShowFee) =>
  status === 'NO_SHOW' && isOwed(noShowFeeAmount) && !noShowFeeChargedAt;

/**
 * Amounts may come as text: "10000.00" gives 10000 and is owed, while null, 0, negative amounts
 * and unreadable text are not.
 */
function isOwed(amount: ServerAmount | null | undefined) {
  const pesos = Number(amount ?? 0);
  return Number.isFinite(pesos) && pesos > 0;
}

/** What the user may do in the active branch. */
type Rights = { canEdit: boolean; canConfirm: boolean; canManageSettings: boolean };

/**
 * Either right is enough, so whoever may only confirm can charge the deposit that blocks
 * confirming.
 */
export const canChargeReservationDeposit = ({
  canEdit,
  canConfirm,
}: Pick<Rights, 'canEdit' | 'canConfirm'>) => canEdit || canConfirm;

export const canChargeNoShowFee = ({ canEdit }: Pick<Rights, 'canEdit'>) => canEdit;

export const canEditReservationPolicy = ({
  canManageSettings,
}: Pick<Rights, 'canManageSettings'>) => canManageSettings;
