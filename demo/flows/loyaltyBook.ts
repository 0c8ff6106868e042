/*
 * Keeps the loyalty ledger of an order: what it earns, what it redeems and what goes back. Each
 * change of a balance passes through bookLoyalty, which alters the account and records a
 * transaction with it. The other functions read those transactions again by order and type to
 * learn what has already happened. earnLoyalty weighs the order's lines by the program's rules and
 * scales the result by the share of the price that was not refunded, while returnEarned uses that
 * same share to take points back.
 */
import { Decimal } from 'decimal.js';
import { newId } from '../engine/ids';
import type { Service } from '../engine/service';
import type {
  LoyaltyAccount,
  LoyaltyProgram,
  LoyaltyRule,
  LoyaltyTransaction,
} from '../records/loyalty';
import type { Order, OrderItem } from '../records/sales';
import { findIn, put, rowsOf, type State } from '../state';
import { earnsPoints } from './branchRules';
import { amountPaid, isSettled, totalsOf } from './pricing';

type MovementType = LoyaltyTransaction['type'];

const EARNINGS: readonly MovementType[] = ['EARN', 'CASHBACK_EARN'];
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
    // Cashback is held as text with two decimals and points as a plain number, so the two balances
    // are added up differently.
    account.cashbackBalance = new Decimal(account.cashbackBalance).plus(amount).toFixed(2);
  } else {
    account.points += amount;
    // A negative EARN lowers the lifetime total too, so a refund can move the account down a tier.
    if (type === 'EARN') account.lifetimePoints += amount;
  }
  // Recorded after the balance has changed, because balanceAfter is read from the account. The
  // points field holds pesos for cashback types.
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

/**
 * A reversal keeps the type of what it reverses, so the result holds both, and their sum is the
 * net amount.
 */
const movementsOf = (state: State, order: Order, types: readonly MovementType[]) =>
  rowsOf(state.loyaltyTransactions, order.tenantId).filter(
    ({ posOrderId, type }) => posOrderId === order.id && types.includes(type),
  );

/**
 * Looks for entries, not for a net sum: an order whose points went back still counts as having
 * earned.
 */
const hasEarned = (state: State, order: Order): boolean =>
  movementsOf(state, order, EARNINGS).length > 0;

export const hasRedeemed = (state: State, order: Order): boolean =>
  movementsOf(state, order, REDEMPTIONS).length > 0;

/** An order that comes to nothing gives the customer back what it has taken. */
export function returnRedemption(service: Service, order: Order): void {
  const { state } = service;
  // The filtered list is a separate array, so the entries booked inside the loop don't prolong it.
  for (const { accountId, type, points } of movementsOf(state, order, REDEMPTIONS)) {
    const account = state.loyaltyAccounts.get(accountId);
    if (account) bookLoyalty(service, account, order, type, -points);
  }
}

/** How much of an order's price its customer hasn't got back. What was paid twice is no part of it. */
function shareKept(order: Order, refunded: Decimal): Decimal {
  const total = new Decimal(totalsOf(order).total);
  // Avoids a division by zero; an order that costs nothing counts as kept in full.
  if (total.isZero()) return new Decimal(1);
  // With a total of 10000, 12000 paid and 5000 refunded, 2000 was paid twice, so 3000 counts and
  // the share is 0.7.
  const paidTwice = Decimal.max(0, amountPaid(order).minus(total));
  return new Decimal(1).minus(Decimal.max(0, refunded.minus(paidTwice)).dividedBy(total));
}

/**
 * The leading 0 gives Decimal.sum an argument even when the order has no payments.
 */
const refundedOf = ({ payments }: Order): Decimal =>
  Decimal.sum(0, ...payments.map(({ refundedAmount }) => refundedAmount));

/** Money that has gone back takes its points along, as far as the customer still has them. */
export function returnEarned(service: Service, order: Order, refund: Decimal): void {
  const { state } = service;
  const movements = movementsOf(state, order, EARNINGS);
  const [first] = movements;
  const account = first && state.loyaltyAccounts.get(first.accountId);
  if (!account) return;
  // The refund must already be on the payments when this runs, since it is subtracted below to get
  // the share before it.
  const refunded = refundedOf(order);
  const had = Decimal.sum(0, ...movements.map(({ points }) => points));
  // Scales what is left from earlier refunds, not the first credit. With a total of 10000 and 10
  // points, a refund of 3000 keeps 7; a further 3500 gives 7 × 0.35 / 0.7 = 3.5, so 3 stay and 4
  // go back.
  const keeps = had
    .times(shareKept(order, refunded))
    .dividedBy(shareKept(order, refunded.minus(refund)))
    .floor();
  const balance = first.type === 'EARN' ? account.points : account.cashbackBalance;
  const returned = Decimal.min(had.minus(keeps), balance).toNumber();
  if (returned > 0) bookLoyalty(service, account, order, first.type, -returned);
}

export const accountNamed = (state: State, tenantId: string, identifier: string) =>
  findIn(
    state.loyaltyAccounts,
    (account) => account.tenantId === tenantId && account.identifier === identifier,
  );

export const programOf = (state: State, tenantId: string): LoyaltyProgram | undefined =>
  findIn(state.loyaltyPrograms, (program) => program.tenantId === tenantId);

/**
 * The highest tier reached wins: with tiers at 0, 100 and 500, 250 lifetime points give the one at
 * 100. The filter makes a new array, so sorting leaves the program's own list in its order.
 */
export const tierOf = (program: LoyaltyProgram | undefined, { lifetimePoints }: LoyaltyAccount) =>
  program?.tiers
    .filter(({ minPoints }) => minPoints <= lifetimePoints)
    .sort((a, b) => b.minPoints - a.minPoints)[0];

function earnFactor(state: State, rules: LoyaltyRule[], { productId }: OrderItem): Decimal {
  const categoryId = state.products.get(productId)?.categoryId;
  const matching = rules.filter(
    (rule) =>
      rule.scope === 'ALL' ||
      (rule.scope === 'PRODUCT' && rule.productId === productId) ||
      (rule.scope === 'CATEGORY' && rule.categoryId === categoryId),
  );
  // One matching exclusion outweighs any multiplier. Otherwise multipliers compound, 1.50 and 2.00
  // giving 3, and a line without rules counts once.
  if (matching.some(({ ruleType }) => ruleType === 'EXCLUSION')) return new Decimal(0);
  return matching.reduce((factor, { multiplier }) => factor.times(multiplier ?? 1), new Decimal(1));
}

function earningAmount(state: State, program: LoyaltyProgram, order: Order): Decimal {
  const { subtotal, total, taxTotal } = totalsOf(order);
  const basis = {
    GROSS: new Decimal(total),
    SUBTOTAL: new Decimal(subtotal),
    NET_PRE_TAX: new Decimal(total).minus(taxTotal),
  }[program.earnBasis];
  // Lines of 6000 at factor 2 and 4000 excluded count as 12000. On a subtotal of 10000 and a basis
  // of 9000, that yields 9000 × 12000 / 10000 = 10800.
  const counted = order.items.reduce(
    (sum, item) => sum.plus(earnFactor(state, program.rules, item).times(item.lineTotal)),
    new Decimal(0),
  );
  if (counted.isZero()) return counted;
  return basis
    .times(counted)
    .dividedBy(subtotal)
    .times(shareKept(order, refundedOf(order)));
}

/** Credits a paid order to the customer that it names, once. A new name gets an account. */
export function earnLoyalty(service: Service, order: Order): void {
  const { state } = service;
  const program = programOf(state, order.tenantId);
  const earns = program?.isActive && earnsPoints(state, order) && isSettled(order);
  if (!order.loyaltyIdentifier || !earns) return;
  if (hasEarned(state, order)) return;
  const base = earningAmount(state, program, order);
  // Comes before the account is looked up, so an order that earns nothing opens no account.
  if (base.isZero()) return;
  const account =
    accountNamed(state, order.tenantId, order.loyaltyIdentifier) ??
    put(state.loyaltyAccounts, {
      id: newId(),
      tenantId: order.tenantId,
      identifier: order.loyaltyIdentifier,
      customerId: order.customerId,
      points: 0,
      lifetimePoints: 0,
      cashbackBalance: '0.00',
    });
  // The tier is taken before booking, so this order's own points can't raise its multiplier.
  const amount = base.times(tierOf(program, account)?.multiplier ?? 1);
  if (program.type === 'CASHBACK') {
    const credit = amount.times(program.cashbackPercent ?? 0).dividedBy(100);
    bookLoyalty(service, account, order, 'CASHBACK_EARN', credit.round().toNumber());
  } else {
    // 10800 at one point per 1000 is 10.8, which is floored to 10 and then capped. A result of 0
    // is still booked and marks the order as done.
    const earned = amount.dividedBy(program.unitAmount).times(program.pointsPerUnitSpent).floor();
    const cap = program.perOrderEarnPointCap ?? Number.POSITIVE_INFINITY;
    bookLoyalty(service, account, order, 'EARN', Math.min(earned.toNumber(), cap));
  }
}
