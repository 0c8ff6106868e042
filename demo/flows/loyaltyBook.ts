import { Decimal } from 'decimal.js';
import { newId } from '../engine/ids';
import type { Service } from '../engine/service';
import type { LoyaltyAccount, LoyaltyTransaction } from '../records/loyalty';
import type { Order } from '../records/sales';
import { put, rowsOf, type State } from '../state';

type MovementType = LoyaltyTransaction['type'];

const REDEMPTIONS: readonly MovementType[] = ['REDEEM', 'CASHBACK_REDEEM'];

/** Adds points or pesos to an account, or takes them off it. */
export function bookLoyalty(
  { state, clock }: Service,
  account: LoyaltyAccount,
  order: Order,
  type: MovementType,
  amount: number,
): void {
  const isCashback = type.startsWith('CASHBACK');
  if (isCashback) {
    account.cashbackBalance = new Decimal(account.cashbackBalance).plus(amount).toFixed(2);
  } else {
    account.points += amount;
    if (type === 'EARN') account.lifetimePoints += amount;
  }
  put(state.loyaltyTransactions, {
    id: newId(),
    tenantId: account.tenantId,
    accountId: account.id,
    posOrderId: order.id,
    type,
    points: amount,
    balanceAfter: isCashback ? Number(account.cashbackBalance) : account.points,
    createdAt: clock.iso(),
  });
}

const movementsOf = (state: State, order: Order, types: readonly MovementType[]) =>
  rowsOf(state.loyaltyTransactions, order.tenantId).filter(
    ({ posOrderId, type }) => posOrderId === order.id && types.includes(type),
  );

export const hasEarned = (state: State, order: Order): boolean =>
  movementsOf(state, order, ['EARN', 'CASHBACK_EARN']).length > 0;

export const hasRedeemed = (state: State, order: Order): boolean =>
  movementsOf(state, order, REDEMPTIONS).length > 0;

/** An order that comes to nothing gives the customer back what it has taken. */
export function returnRedemption(service: Service, order: Order): void {
  const { state } = service;
  for (const { accountId, type, points } of movementsOf(state, order, REDEMPTIONS)) {
    const account = state.loyaltyAccounts.get(accountId);
    if (account) bookLoyalty(service, account, order, type, -points);
  }
}
