/*
 * Places a paid order and an empty one at the same table, then checks whether ending the check-in
 * completes the empty one.
 */
import '@/core/device/writeBehindStorage';
import { newId } from '#demo/engine/ids';
import { tableId } from '#demo/seed/floor';
import { orderAt, payInCash } from '#demo/seed/staff';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { endCheckIn } from './checkInOrder';

it.each([
  ['ends with the payment of a party that ordered otherwise', -1, 'COMPLETED'],
  ['stays for the next party, though the payment is heard of late', 1, 'PENDING'],
])('the empty order of a check-in %s', async (_case, minutes, status) => {
  const shift = await startTestShift();
  const { demo } = shift;
  const paid = orderAt(demo, '3', [['Ave palta', 1]]);
  payInCash(demo, paid);
  // Only the age differs between the cases: for a payment at 12:00, a check-in of 11:59 is
  // completed, and one of 12:01 belongs to later guests and stays PENDING.
  const createdAt = new Date(Date.parse(paid.updatedAt) + minutes * 60_000).toISOString();
  const seat = { id: newId(), tableId: tableId('3'), createdAt, items: [], payments: [] };
  const checkIn = put(demo.state.orders, { ...paid, ...seat, status: 'PENDING' as const });
  await endCheckIn(paid.id);
  expect(checkIn.status).toBe(status);
  await shift.end();
});
