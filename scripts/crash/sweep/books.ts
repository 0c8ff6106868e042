import { balanceOf, isReceived, totalsOf } from '#demo/flows/pricing';
import type { State } from '#demo/state';
import type { Dishes } from '../cashRegister';

/** Pesos by payment method, without those that come to nothing. */
export type Money = Record<string, number>;

export function addUp(...all: Record<string, number>[]): Record<string, number> {
  const sums: Record<string, number> = {};
  for (const [name, amount] of all.flatMap(Object.entries)) sums[name] = (sums[name] ?? 0) + amount;
  return Object.fromEntries(Object.entries(sums).filter(([, amount]) => Math.abs(amount) >= 1));
}

export const totalOf = (money: Money) =>
  Object.values(money).reduce((total, pesos) => total + pesos, 0);

/** What was booked between two looks. */
export const moneySince = (before: Books, now: Books): Money =>
  addUp(now.money, negated(before.money));

export const negated = (money: Money): Money =>
  Object.fromEntries(Object.entries(money).map(([method, pesos]) => [method, -pesos]));

const GONE = ['CANCELLED', 'VOIDED', 'REFUNDED'];

export type Books = {
  /** What came in, less what went out. */
  money: Money;
  onCards: number;
  pointsUsed: number;
  /** Those of orders that count. */
  dishes: Dishes;
  /** What is left to pay of each order. */
  owed: number[];
  /** Pesos that each till has taken. */
  inTills: Record<string, number>;
  /** What people have moved on the shelves by hand. */
  goods: Record<string, number>;
  /** What was taken off the lines of orders. */
  lineDiscounts: number;
  /** And off whole orders. */
  orderDiscounts: number;
};

/** What the service holds at this moment. */
export function readBooks(state: State): Books {
  const nameOf = (methodId: string) => state.paymentMethods.get(methodId)?.name ?? '';
  const orders = [...state.orders.values()];
  const live = orders.filter(({ status }) => !GONE.includes(status));
  const received = orders.flatMap(({ payments }) => payments.filter(isReceived));
  const taken = received.map(({ paymentMethodId, amount, tip }) => ({
    [nameOf(paymentMethodId)]: Number(amount) + Number(tip),
  }));
  // Those in cash are movements of the drawer.
  const given = [...state.refunds.values()]
    .map(({ paymentMethodId, amount }) => ({ [nameOf(paymentMethodId)]: -Number(amount) }))
    .filter((refund) => !('Efectivo' in refund));
  const moved = [...state.cashMovements.values()].map(({ type, amount }) => ({
    Efectivo: type === 'CASH_IN' ? Number(amount) : -Number(amount),
  }));
  const byHand = [...state.stockMovements.values()].filter(({ posOrderId }) => posOrderId === null);
  const cards = [...state.giftCards.values()];
  const redeemed = [...state.loyaltyTransactions.values()].filter(({ type }) => type === 'REDEEM');
  return {
    money: addUp(...taken, ...given, ...moved),
    onCards: cards.reduce((sum, { balance }) => sum + Number(balance), 0),
    pointsUsed: redeemed.reduce((sum, { points }) => sum - points, 0),
    dishes: addUp(
      ...live.flatMap(({ items }) =>
        items.map(({ productNameSnapshot, quantity }) => ({ [productNameSnapshot]: quantity })),
      ),
    ),
    owed: live.map((order) => balanceOf(order).toNumber()).filter((balance) => balance >= 1),
    inTills: addUp(
      ...received.map(({ sessionId, amount, tip }) => ({
        [sessionId]: Number(amount) + Number(tip),
      })),
    ),
    goods: addUp(
      ...byHand.map(({ inventoryItemId, delta }) => ({
        [state.inventoryItems.get(inventoryItemId)?.name ?? '']: Number(delta),
      })),
      ...[...state.branchStock.values()].map(({ branchId, quantityOnHand }) => ({
        [state.branches.get(branchId)?.name ?? '']: Number(quantityOnHand),
      })),
    ),
    lineDiscounts: live
      .flatMap(({ adjustments }) => adjustments)
      .filter(({ orderItemId }) => orderItemId)
      .reduce((sum, { value }) => sum + Number(value), 0),
    orderDiscounts: live.reduce((sum, order) => sum + Number(totalsOf(order).discountTotal), 0),
  };
}
