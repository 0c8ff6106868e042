/*
 * Checks that the flour in stock follows sales and refunds of one dish, against a demo started
 * once for both tests. The first test calls the order functions directly, the second refunds
 * through the HTTP API. Both compare with the quantity read at their start, so they do not depend
 * on how much is seeded.
 */
import { BRANCHES } from '../seed/businesses';
import { itemId } from '../seed/inventory';
import { SAMPLE_PASSWORD } from '../seed/people';
import { orderAt, payInCash } from '../seed/staff';
import { type Demo, startDemo } from '../startDemo';
import { changed, moveOrder } from './orderBook';

let demo: Demo;
beforeAll(async () => {
  demo = await startDemo({ situation: 'full-year' });
});
afterAll(() => demo.close());

/**
 * A function, so that each call reads the quantity as it is at that moment.
 */
const flour = () => Number(demo.state.inventoryItems.get(itemId('Harina'))?.quantityOnHand);

it('takes a sale off the stock once, as it was cooked, whatever becomes of recipe and payment', () => {
  const { state } = demo;
  const before = flour();
  const soldLastWeek = [...state.orders.values()].find(
    ({ status, items }) =>
      status === 'COMPLETED' &&
      items.some(({ productNameSnapshot }) => productNameSnapshot === 'Empanada de pino'),
  );
  if (!soldLastWeek) throw new Error('Nobody bought an empanada.');
  changed(demo, soldLastWeek);
  // The order had been settled before, so telling of it again must not take its flour a second
  // time.
  expect(flour()).toBe(before);

  const order = orderAt(demo, null, [['Empanada de pino', 2]]);
  payInCash(demo, order);
  // Each empanada takes 0.12 of flour, so two take 0.24.
  expect(flour()).toBeCloseTo(before - 0.24);
  // Every recipe now asks for another amount. Stock worked out anew from it would show in the next
  // checks; the refund must return the 0.24 recorded in the movements.
  for (const line of state.recipeLines.values()) line.quantityRequired = '1';
  changed(demo, order);
  expect(flour()).toBeCloseTo(before - 0.24);
  moveOrder(demo, order, 'REFUNDED');
  expect(flour()).toBeCloseTo(before);
});

it('puts on its shelf at once what a customer brings back, and the rest with the rest of the money', async () => {
  // The test before has overwritten all recipe lines, so the demo has to begin afresh.
  demo.reset();
  const send = async (path: string, body: object, token = '') => {
    const headers = { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center };
    const answer = await fetch(`${demo.apiUrl}/${path}`, {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    });
    return answer.json();
  };
  const owner = { email: 'duena@boldo.test', password: SAMPLE_PASSWORD };
  const { accessToken } = await send('auth/login', owner);
  const before = flour();
  const order = orderAt(demo, null, [['Empanada de pino', 3]]);
  payInCash(demo, order);
  expect(flour()).toBeCloseTo(before - 0.36);

  const refund = (amount: number, rest: object = {}) =>
    send(
      `pos-orders/${order.id}/payments/${order.payments[0]?.id}/refund`,
      { amount, reason: 'Llegó fría', ...rest },
      accessToken,
    );
  await refund(1000, { items: [{ posOrderItemId: order.items[0]?.id, quantity: 1 }] });
  // Three took 0.36 and one came back with 0.12, which leaves 0.24 out.
  expect(flour()).toBeCloseTo(before - 0.24);
  changed(demo, order);
  expect(flour()).toBeCloseTo(before - 0.24);
  // Names no items: the rest of the money makes the order REFUNDED, and that brings back the
  // remaining 0.24.
  await refund(Number(order.payments[0]?.amount) - 1000);
  expect(order.status).toBe('REFUNDED');
  expect(flour()).toBeCloseTo(before);
});
