import { hashKey } from '@tanstack/react-query';
import { formatCLP, toDecimal } from '@/core/money/money';
import type { AddToastOptions } from '@/core/notices/addToast';
import { balanceDue } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { endCheckIn } from '@/domain/room/tables/checkInOrder';
import { accountState } from '@/domain/room/tables/settleTable';
import type { SettleTableResult } from '@/domain/room/tables/types';
import { changeToCount, tellPaid } from '@/domain/sales/checkout/end/tellCharged';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { takerHere } from '@/domain/sales/checkout/payment/whoTookIt';
import { noteChangeGiven } from '@/domain/sales/payments/changeGiven';
import { cashGiven, cashLeft } from '@/domain/sales/payments/exactCash';
import { paymentBody } from '@/domain/sales/payments/paymentBody';
import { noteTaken } from '@/domain/sales/payments/takenJustNow';
import { tellBalanceLeft } from '@/domain/sales/payments/tellBalanceLeft';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import type { TableCharge } from '@/domain/sales/payments/unheardTables';
import type { ShownCharge } from '@/features/checkout/useAccountCharge';
import { printPaidReceipts } from '@/printing/receipts/paidReceipt';
import {
  buildSettleToast,
  failuresLeft,
  owedInParts,
  shouldCloseAfterSettle,
} from './tableAccount';
import { tellOtherSum } from './tellOtherSum';

type OnScreen = {
  orders: readonly PosOrder[];
  /** With the tip. */
  total: number;
  tender: Pick<EnteredTender, 'isCashMethod' | 'amountReceived' | 'methodName'>;
};

/** What a press sends, as the device keeps it until somebody has heard what came of it. */
export const chargeOf = (shown: ShownCharge, { orders, total, tender }: OnScreen): TableCharge => ({
  payment: paymentBody('table', shown),
  orders: orders.map(({ id, tableId, total, amountPaid }) => ({
    id,
    tableId,
    total: Number(total),
    amountPaid: Number(amountPaid ?? 0),
  })),
  total,
  cash: cashGiven(tender),
  methodName: tender.methodName ?? '',
  takenBy: takerHere() ?? undefined,
});

/** Whether people press for the same once more. */
export const isSameCharge = (one: TableCharge, other: TableCharge) =>
  accountState(one.orders) === accountState(other.orders) &&
  hashKey([one.payment]) === hashKey([other.payment]);

/** What came of a charge, beside what was on the screen. */
export type TableOutcome = {
  /** Without the failures of orders that a colleague has paid, moved or cancelled since. */
  result: SettleTableResult;
  isDone: boolean;
  paid: TableCharge['orders'];
  /** What the screen asked for those, with the tip that went along, and what the service has booked. */
  shown: number;
  booked: number;
  isAsShown: boolean;
  tip: number;
};

/** `left`: what the table owes now. Null where nobody could read it. */
export function outcomeOf(
  answer: SettleTableResult,
  { payment, orders }: TableCharge,
  left: readonly PosOrder[] | null,
): TableOutcome {
  const result = left ? { ...answer, failed: failuresLeft(answer.failed, left) } : answer;
  const without = ({ failed }: SettleTableResult) =>
    orders.filter(({ id }) => !failed.some(({ orderId }) => orderId === id));
  const tip = result.settled.length > 0 ? (payment.tip ?? 0) : 0;
  const shown = dueOf(without(result)) + tip;
  const booked = Number(answer.total);
  return {
    result,
    isDone: shouldCloseAfterSettle(result),
    paid: without(answer),
    shown,
    booked,
    // The server may tell the sum without its tip.
    isAsShown: [shown, shown - tip].some((sum) => isSameSum(sum, booked)),
    tip,
  };
}

/** What these orders owed when they were charged. */
export const dueOf = (orders: TableCharge['orders']) =>
  orders
    .reduce((sum, { total, amountPaid }) => sum.plus(balanceDue(total, amountPaid)), toDecimal(0))
    .toNumber();

/** The guests hear of it, and get their change and their receipts. */
export function tellOutcome(
  outcome: TableOutcome,
  charge: TableCharge,
  /** What the table owes besides, and pays in parts. */
  divided: readonly PosOrder[],
  /** What they have chosen since, where an earlier press turns out to have paid. */
  chosen?: Pick<EnteredTender, 'selectedMethodId' | 'methodName'>,
) {
  const { result, isDone, shown, booked, isAsShown } = outcome;
  // What is left of the notes pays the rest.
  if (isAsShown || (!isDone && charge.cash > 0)) {
    const notice = buildSettleToast(result, formatCLP, divided);
    const change = isDone ? changeOf(notice, charge) : null;
    const other = chosen?.selectedMethodId !== charge.payment.paymentMethodId && chosen?.methodName;
    const tender = other ? otherTender(charge.methodName, other, isDone, divided) : null;
    tellPaid({ ...notice, ...(tender ?? change) });
  } else void tellOtherSum({ ...charge, shown, booked });
  endCharge(outcome, charge);
}

/** What follows a charge, whoever hears of it. */
export function endCharge(
  { isDone, paid, isAsShown, booked }: TableOutcome,
  charge: Pick<TableCharge, 'total' | 'cash' | 'payment'>,
) {
  const { payment } = charge;
  // Of several orders, only the service knows which one has the tip.
  const isKnown = isAsShown && (paid.length === 1 || !payment.tip);
  for (const order of isKnown ? paid : []) {
    const amount = balanceDue(order.total, order.amountPaid);
    noteTaken(order.id, 'table', { ...payment, amount });
  }
  // Their cash was given for all of them together.
  const last = isDone && paid.at(-1);
  if (last) {
    noteChangeGiven(last.id, isAsShown ? charge.total : booked, charge.cash);
    void endCheckIn(last.id);
  }
  void printPaidReceipts(paid);
  for (const { id } of paid) void tellBalanceLeft(id);
}

/** The drawer would be in doubt until the till is closed. */
function otherTender(
  booked: string,
  chosen: string,
  isDone: boolean,
  divided: readonly PosOrder[],
) {
  const owed = divided.length > 0 ? ` ${owedInParts(divided)}` : '';
  return {
    description: isDone
      ? `Entró en ${booked}, con el primer intento: no recibas otro pago. Si solo te pagaron en ${chosen}, avisalo al cerrar la caja.${owed}`
      : `Entraron en ${booked}, con el primer intento. Ahora falta cobrar las otras.`,
    color: 'warning',
    timeout: 0,
  } as const;
}

/** The sheet closes while it is being counted out. */
function changeOf(notice: AddToastOptions, { total, cash }: TableCharge) {
  const change = changeToCount(total, cash);
  if (!change) return null;
  return {
    description: [change.text, notice.description].filter(Boolean).join('. '),
    // That nobody may pay again is read before all else, and stays.
    ...(notice.timeout !== 0 && { timeout: change.timeout, isCounted: true }),
  };
}

/** What a lost request has left unpaid, while its guests may have paid for all. */
export function restOf({ result, tip }: TableOutcome, charge: TableCharge): TableCharge | null {
  if (!result.isReadAgain || result.failed.length === 0) return null;
  const orders = charge.orders.filter(({ id }) =>
    result.failed.some(({ orderId }) => orderId === id),
  );
  const { tip: agreed, ...payment } = charge.payment;
  const left = { ...payment, ...(tip === 0 && agreed && { tip: agreed }) };
  return { ...charge, payment: left, orders, total: dueOf(orders) + (left.tip ?? 0), cash: 0 };
}

/** The notes that are left for the other orders, as the field has them. */
export const cashAfter = (
  { isAsShown, shown, booked }: TableOutcome,
  { cash, total }: TableCharge,
  received: string,
) => (isAsShown ? cashLeft(Number(received), total, shown) : cashLeft(cash, total, booked));
