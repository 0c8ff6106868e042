/*
 * Fills a fresh query cache with two rooms and a list of open orders, passes one order to
 * seatOrder, and reads back what the cache then holds. Cases differ in the status shown and in
 * whether the table's room is marked to be read again, because the order alone can't settle that
 * status.
 */
import { QueryClient } from '@tanstack/react-query';
import { tableKeys } from '@/core/cache/queryKeys';
import { seatOrder } from './seatOrder';
import type { PosOrder } from './types';

const order = (fields: Partial<PosOrder> = {}) =>
  ({
    id: 'stew',
    status: 'READY',
    channel: 'POS',
    locationId: 'center',
    tableId: 'T1',
    updatedAt: '2027-03-10T13:00:00Z',
    ...fields,
  }) as PosOrder;

it.each<[string, string, PosOrder[], PosOrder, string, boolean]>([
  ['guests sit down', 'AVAILABLE', [], order(), 'OCCUPIED', false],
  ['guests sit down where it is dirty', 'CLEANING', [], order(), 'CLEANING', true],
  ['guests order by its code', 'AVAILABLE', [], order({ channel: 'QR' }), 'AVAILABLE', true],
  ['their dishes are ready', 'OCCUPIED', [order()], order(), 'OCCUPIED', false],
  ['they pay', 'OCCUPIED', [order()], order({ status: 'COMPLETED' }), 'OCCUPIED', true],
  ['they move', 'OCCUPIED', [order()], order({ tableId: 'T2' }), 'OCCUPIED', true],
  ['others take something away', 'AVAILABLE', [], order({ tableId: null }), 'AVAILABLE', false],
])('%s at a table', (_what, status, before, told, shown, isAsked) => {
  const client = new QueryClient();
  const tables = tableKeys.room('center');
  client.setQueryData(tables, [{ id: 'T1', status }]);
  const elsewhere = tableKeys.room('coast');
  client.setQueryData(elsewhere, []);
  // An empty list still counts as read. Without one, seatOrder couldn't compare seats and would
  // catch up on the room in every case.
  client.setQueryData(tableKeys.openOrders('center'), before);
  seatOrder(client, told);
  expect(client.getQueryData(tables)).toEqual([{ id: 'T1', status: shown }]);
  expect(client.getQueryState(tables)?.isInvalidated).toBe(isAsked);
  expect(client.getQueryState(elsewhere)?.isInvalidated).toBe(false);
  // An order that has moved or has no table stays listed while it is open; only the paid one goes.
  expect(client.getQueryData(tableKeys.openOrders('center'))).toEqual(
    told.status === 'COMPLETED' ? [] : [told],
  );
  client.clear();
});
