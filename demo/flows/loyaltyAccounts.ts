/*
 * Shows the loyalty accounts of a business and lets a customer's points or cashback pay for part
 * of an order. Both redeeming routes bring their body into one Redemption shape and call redeem,
 * which makes all its checks before it books the movement and adds a discount to the order. The
 * other routes read: a page of accounts, one balance, the total owed to customers and the list of
 * movements. Money is reckoned with Decimal and returned as text with two decimals.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { Refusal } from '../engine/refusal';
import type { Caller, Flow, Request, Service } from '../engine/service';
import type { LoyaltyAccount, LoyaltyProgram } from '../records/loyalty';
import type { Order } from '../records/sales';
import { findIn, rowsOf } from '../state';
import { accountNamed, bookLoyalty, hasRedeemed, programOf, tierOf } from './loyaltyBook';
import { changed, isOpen } from './orderBook';
import { balanceOf } from './pricing';

/**
 * Points are whole numbers, while cashback below may have decimals. Both must be above zero, since
 * redeem negates the amount when it books it.
 */
const points = z.strictObject({
  identifier: z.string(),
  posOrderId: z.string(),
  points: z.int().positive(),
});
const cashback = z.strictObject({
  identifier: z.string(),
  posOrderId: z.string(),
  amount: z.number().positive(),
});

/**
 * What both kinds of redemption have in common; `type` decides how `amount` is read.
 */
type Redemption = {
  type: LoyaltyProgram['type'];
  identifier: string;
  posOrderId: string;
  /** Points or pesos. */
  amount: number;
};

/** Takes the credit off the order's total. */
function redeem(service: Service, caller: Caller, redemption: Redemption): Order {
  const { state, clock } = service;
  const { type, identifier, posOrderId, amount } = redemption;
  const isPoints = type === 'POINTS';
  need(caller, 'LOYALTY_REDEEM');
  const program = programOf(state, caller.tenant.id);
  // The program must be of the kind that is being redeemed, so points can't be spent once the
  // business runs a cashback program, nor the other way round.
  if (!program?.isActive || program.type !== type) {
    const code = isPoints ? 'LOYALTY_NOT_POINTS' : 'LOYALTY_NOT_CASHBACK';
    throw new Refusal(409, code, 'El programa no permite este canje.');
  }
  const order = state.orders.get(posOrderId);
  // An order that doesn't exist gives undefined here and gets the same 404 as one of another
  // tenant, so the answer doesn't reveal which it was.
  if (order?.tenantId !== caller.tenant.id) throw new Refusal(404, null, 'No existe la orden.');
  if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
  // One redemption per order: a second is refused, whatever its amount.
  if (hasRedeemed(state, order)) {
    throw new Refusal(409, 'LOYALTY_ALREADY_REDEEMED', 'La orden ya tiene un canje.');
  }
  const account = accountNamed(state, caller.tenant.id, identifier);
  // Without an account the cashback becomes NaN, which is falsy, so the check below refuses it
  // just as it does a balance of zero.
  const available = isPoints ? account?.points : Number(account?.cashbackBalance);
  // The threshold holds for points alone. With 500 points and a threshold of 200, redeeming 150 is
  // refused although the balance would cover it, and 200 passes.
  if (
    !account ||
    !available ||
    available < amount ||
    (isPoints && amount < program.redemptionThreshold)
  ) {
    const code = isPoints ? 'LOYALTY_INSUFFICIENT_POINTS' : 'LOYALTY_INSUFFICIENT_CASHBACK';
    throw new Refusal(409, code, 'El saldo del cliente no alcanza.');
  }
  // Points turn into money at the program's value, so 150 points worth 10 each give 1500; cashback
  // is money already and counts one to one.
  const credit = new Decimal(amount).times(isPoints ? program.pointValueAmount : 1);
  // The first change to the state. A refusal thrown after this point would leave the account
  // charged without a discount on the order.
  bookLoyalty(service, account, order, isPoints ? 'REDEEM' : 'CASHBACK_REDEEM', -amount);
  // The discount is no larger than what balanceOf gives for the order: a credit of 1500 on a
  // balance of 1200 is written as "1200.00".
  order.adjustments.push({
    id: newId(),
    offlineId: null,
    orderItemId: null,
    type: 'DISCOUNT',
    mode: 'FIXED',
    value: Decimal.min(credit, balanceOf(order)).toFixed(2),
    reason: 'Canje de fidelidad',
    createdAt: clock.iso(),
  });
  // Called last, so that it gets the order with its discount already in place.
  changed(service, order);
  return order;
}

const accountView = ({ tenantId, customerId, ...account }: LoyaltyAccount) => account;

export const loyaltyAccounts: Flow = (api, service) => {
  const needView = (c: Request) => need(c.get('caller'), 'LOYALTY_VIEW', 'LOYALTY_REDEEM');

  api.get('/loyalty/accounts', (c) => {
    needView(c);
    const page = pageOf(c, rowsOf(service.state.loyaltyAccounts, c.get('caller').tenant.id));
    return c.json({ ...page, items: page.items.map(accountView) });
  });

  api.get('/loyalty/accounts/balance', (c) => {
    needView(c);
    const { tenant } = c.get('caller');
    const { identifier, customerId } = c.req.query();
    // A customerId takes precedence, and the identifier is then ignored. The tenant is compared in
    // both cases.
    const account = findIn(
      service.state.loyaltyAccounts,
      (one) =>
        one.tenantId === tenant.id &&
        (customerId ? one.customerId === customerId : one.identifier === identifier),
    );
    if (!account) {
      const customer = service.state.customers.get(customerId ?? '');
      const contacts = [customer?.phone, customer?.email, customer?.rut];
      return c.json({
        found: false,
        suggestedIdentifiers: contacts.filter(Boolean),
        points: 0,
        cashbackBalance: '0.00',
      });
    }
    const tier = tierOf(programOf(service.state, tenant.id), account);
    return c.json({
      found: true,
      identifier: account.identifier,
      points: account.points,
      cashbackBalance: account.cashbackBalance,
      tier: tier ? { name: tier.name } : null,
    });
  });

  api.get('/loyalty/liability', (c) => {
    needView(c);
    const { tenant } = c.get('caller');
    const accounts = rowsOf(service.state.loyaltyAccounts, tenant.id);
    const pointsOutstanding = accounts.reduce((sum, account) => sum + account.points, 0);
    // Balances are stored as text, so a plain + would join them instead of adding; Decimal also
    // avoids rounding errors in the sum.
    const owedCashback = accounts.reduce(
      (sum, { cashbackBalance }) => sum.plus(cashbackBalance),
      new Decimal(0),
    );
    // Without a program, points are worth nothing and the total is the cashback alone. At a value
    // of 10, 300 points and 500.50 of cashback make "3500.50".
    const value = programOf(service.state, tenant.id)?.pointValueAmount ?? 0;
    const pointsValue = new Decimal(pointsOutstanding).times(value);
    return c.json({
      pointsOutstanding,
      pointsValueClp: pointsValue.toFixed(2),
      cashbackOutstanding: owedCashback.toFixed(2),
      totalClp: pointsValue.plus(owedCashback).toFixed(2),
    });
  });

  api.get('/loyalty/transactions', (c) => {
    needView(c);
    const { type } = c.req.query();
    // Reversed before the page is cut, so the first page starts with the last rows. `filter` has
    // made a new array by then, so reversing it doesn't touch the one it was given.
    const rows = rowsOf(service.state.loyaltyTransactions, c.get('caller').tenant.id)
      .filter((movement) => !type || movement.type === type)
      .reverse();
    const page = pageOf(c, rows);
    const items = page.items.map(({ tenantId, ...movement }) => movement);
    return c.json({ ...page, items });
  });

  api.post('/loyalty/accounts/redeem', async (c) => {
    // Renames points to amount, the name redeem uses for both kinds; what remains is the
    // identifier and the order's id.
    const { points: amount, ...order } = await readBody(c, points);
    const { id } = redeem(service, c.get('caller'), { ...order, type: 'POINTS', amount });
    return c.json({ posOrderId: id });
  });
  api.post('/loyalty/accounts/redeem-cashback', async (c) => {
    const order = await readBody(c, cashback);
    // The type comes from the route: the strict body has no such key, so a caller can't choose it.
    const { id } = redeem(service, c.get('caller'), { ...order, type: 'CASHBACK' });
    return c.json({ posOrderId: id });
  });
};
