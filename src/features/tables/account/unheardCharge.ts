import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal } from '@/domain/room/tables/accountTotal';
import { accountState, type TableSettlement } from '@/domain/room/tables/settleTable';
import { colleagueOf, takerHere } from '@/domain/sales/checkout/payment/whoTookIt';
import type { OrderPayment, Taker } from '@/domain/sales/payments/types';
import { noteUnheardPayment, unheardPaymentOf } from '@/domain/sales/payments/unheardPayments';

export type UnheardCharge = {
  payment: Pick<OrderPayment, 'amount' | 'tip' | 'paymentMethodId'>;
  /** Who may have its money in a till of their own. */
  colleague: Taker | null;
};

/** Holds for these orders as they are: once they are paid or changed, and for the next guests, it is another. */
const accountOf = (tableId: string, orders: readonly PosOrder[]) =>
  derivePaymentOfflineId(tableId, accountState(orders));

/** Called before a whole table is charged. Answers what to call once somebody has heard what came of it. */
export function noteUnheardCharge(tableId: string, { payment, orders }: TableSettlement) {
  const offlineId = accountOf(tableId, orders);
  const amount = computeAccountTotal(orders);
  noteUnheardPayment(offlineId, {
    ...payment,
    amount,
    offlineId,
    takenBy: takerHere() ?? undefined,
    receivedBefore: Object.fromEntries(
      orders.map(({ id, amountPaid }) => [id, Number(amountPaid ?? 0)]),
    ),
  });
  return () => noteUnheardPayment(offlineId, null);
}

export async function unheardChargeOf(
  tableId: string,
  orders: readonly PosOrder[],
): Promise<UnheardCharge | null> {
  const known = unheardPaymentOf(accountOf(tableId, orders));
  if (!known) return null;
  const { paymentMethodId, amount, tip = 0, takenBy } = known;
  const payment = { paymentMethodId, amount: String(amount), tip: String(tip) };
  return { payment, colleague: await colleagueOf(takenBy) };
}
