/*
 * Feeds events to `followOrders` and reads the query cache afterwards, without a server or a
 * screen. Fake timers stand in for the moment during which events are gathered, so each test moves
 * the clock before it looks. Two tests guard against old news bringing a paid order back; the
 * others check which lists become outdated.
 */
import '@/core/device/writeBehindStorage';
import { QueryClient } from '@tanstack/react-query';
import { availabilityKeys, orderKeys } from '@/core/cache/queryKeys';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { showOrder } from '@/domain/orders/showOrder';
import type { PosOrder } from '@/domain/orders/types';
import { followOrders } from './followOrders';

/**
 * The id stays the same, so all events tell of one order, and `minute` decides which of them is
 * newer.
 */
const at = (status: string, minute: string, channel = 'POS') => ({
  id: 'stew',
  channel,
  status,
  locationId: 'center',
  createdAt: '2027-03-10T12:00:00Z',
  updatedAt: `2027-03-10T12:${minute}:00Z`,
  items: [],
  total: '8900.00',
  tableId: null,
});

it('an event or a slow answer that a later event has overtaken brings nothing back', async () => {
  jest.useFakeTimers();
  const client = new QueryClient();
  const open = orderKeys.list({ open: 'true', locationId: 'center' });
  const detail = orderKeys.detail('stew');
  const meta = { page: 1, limit: 50, total: 1 };
  client.setQueryData(open, { items: [at('READY', '10')], meta });
  client.setQueryData(detail, at('READY', '10'));

  const orders = followOrders(client);
  // The second event is from 12:15, older than the 12:20 already shown. `hear` drops it, so both
  // rounds expect the same result.
  for (const event of [at('COMPLETED', '20'), at('READY', '15')]) {
    orders.hear(event);
    // 500 ms is longer than the 250 ms for which events are gathered, so `show` has run by then.
    await jest.advanceTimersByTimeAsync(500);
    expect(client.getQueryData(open)).toMatchObject({ items: [] });
    expect(client.getQueryData(detail)).toMatchObject({ status: 'COMPLETED' });
  }
  // An answer from the server does not pass through `hear`, so `showOrder` has to refuse 12:16
  // after 12:20 by itself.
  showOrder(client, at('DELIVERED', '16') as unknown as PosOrder);
  expect(client.getQueryData(open)).toMatchObject({ items: [] });
  orders.stop();
  client.clear();
  jest.useRealTimers();
});

it('what a device heard before it fell asleep brings nothing back', async () => {
  jest.useFakeTimers();
  const client = new QueryClient();
  const open = orderKeys.list({ open: 'true', locationId: 'center' });
  const orders = followOrders(client);
  orders.hear(at('READY', '10'));
  // It was paid while the device slept.
  client.setQueryData(open, { items: [], meta: { page: 1, limit: 50, total: 0 } });
  // Called before the 250 ms are over, this drops the waiting event together with its timer.
  // Otherwise the READY order would return to the emptied list.
  orders.lookAgain();
  await jest.advanceTimersByTimeAsync(500);
  expect(client.getQueryData(open)).toMatchObject({ items: [] });
  orders.stop();
  client.clear();
  jest.useRealTimers();
});

// A `remaining` of null stands for a product that never runs out. One product with a number is
// enough to make the whole list outdated.
test.each([
  ['is read again', [1], true],
  ['is read again though one product never runs out', [0, null], true],
  ['is left alone where nothing runs out', [null], false],
])('after a sale elsewhere, what is left %s', async (_what, left, isOutdated) => {
  jest.useFakeTimers();
  const client = new QueryClient();
  const stock = availabilityKeys.list(null);
  client.setQueryData(
    stock,
    left.map((remaining, id) => ({ productId: id, variantId: id, remaining })),
  );
  const orders = followOrders(client);
  // This payload is no whole order and names one that nobody has told of, yet it still starts the
  // timer, and `show` looks after the stock whatever was heard.
  orders.hear({ orderId: 'somebody else' });
  await jest.advanceTimersByTimeAsync(500);
  expect(client.getQueryState(stock)?.isInvalidated).toBe(isOutdated);
  orders.stop();
  client.clear();
  jest.useRealTimers();
});

it('an order from the web store is ready in the list of those, too, once the kitchen says so', async () => {
  jest.useFakeTimers();
  const client = new QueryClient();
  const fromOutside = ooKeys.list({});
  client.setQueryData(fromOutside, { items: [] });
  const orders = followOrders(client);
  // POS has to come first: once the online order has marked the list as outdated, nothing here
  // would unmark it.
  for (const channel of ['POS', 'ONLINE']) {
    orders.hear(at('READY', '10', channel));
    await jest.advanceTimersByTimeAsync(500);
    expect(client.getQueryState(fromOutside)?.isInvalidated).toBe(channel === 'ONLINE');
  }
  orders.stop();
  client.clear();
  jest.useRealTimers();
});
