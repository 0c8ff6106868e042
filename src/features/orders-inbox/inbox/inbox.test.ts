/*
 * Checks the inbox from the inside out: how narrowInbox sorts and counts orders, how many columns
 * fit a width, and what the whole hook says when reading the sales fails.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder } from '@/domain/orders/types';
import type { InboxState } from '../rules/inboxFilters';
import { narrowInbox } from './narrowInbox';
import { orderColumns } from './orderColumns';
import { useOrdersInbox } from './useOrdersInbox';

/**
 * A fixed time keeps the ages stable: at(13) is 02:00 of the same day, old enough for a sale to
 * count as forgotten, while at(1) is not.
 */
const now = Date.parse('2027-03-10T15:00:00Z');
const at = (hoursAgo: number) => new Date(now - hoursAgo * 3_600_000).toISOString();

/**
 * The second order has already become the sale "new", so it is not counted beside it but gives
 * that sale its QR channel.
 */
const online = [
  { id: 'waiting', status: 'PENDING', channel: 'KIOSK', createdAt: at(0) },
  { id: 'taken', status: 'PENDING', channel: 'QR', convertedToPosOrderId: 'new', createdAt: at(0) },
] as OnlineOrder[];
const open = [
  { id: 'new', channel: 'POS', createdAt: at(1) },
  { id: 'old', channel: 'POS', createdAt: at(13) },
] as PosOrder[];

const idsOf = (orders: readonly { id: string }[]) => orders.map(({ id }) => id).join(' ');

// With ALL, the count of 3 is "waiting", "new" and "old". With READY, "waiting" drops out, which
// leaves 2, and "old" moves from the forgotten sales to the active ones. "new" is missing from
// both lists because it counts as QR, not POS.
it.each<[InboxState, string, string, string, number]>([
  ['ALL', 'waiting', '', 'old', 3],
  ['READY', '', 'old', '', 2],
])('of %s with the till chosen, every channel is still counted', (state, ...expected) => {
  const [toAcceptOfAll, active, forgotten, count] = expected;
  const inbox = narrowInbox({ online, open, state, channel: 'POS', now });
  expect([inbox.active, inbox.forgotten].map(idsOf)).toEqual([active, forgotten]);
  expect(inbox.counts).toMatchObject({ ALL: count, QR: 1, POS: 1 });
  const everything = narrowInbox({ online, open, state, channel: 'ALL', now });
  expect(idsOf(everything.toAccept)).toBe(toAcceptOfAll);
});

// Each column needs 336 px plus a gap of 12: (683 + 12) / 348 is just under 2, and 684 reaches it.
// 2000 px would hold 5, but 4 is the limit, and 0 px still gives 1.
it.each([
  [0, 1],
  [683, 1],
  [684, 2],
  [1032, 3],
  [2000, 4],
])('%d px hold %d columns', (width, columns) => {
  expect(orderColumns(width)).toBe(columns);
});

it('counts nothing as long as no orders could be read', async () => {
  const shift = await startTestShift();
  const isDown = { method: 'GET', path: 'pos-orders', times: 99, answer: { status: 400 } } as const;
  shift.demo.switches.add(isDown);
  const { result } = renderHook(useOrdersInbox, shift);
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(result.current.summary).toBe('');

  shift.demo.switches.clear();
  await act(() => queryClient.refetchQueries());
  const { summary } = result.current;
  expect(summary).toMatch(/en curso/);
  // What was read before is still shown.
  shift.demo.switches.add(isDown);
  await act(() => queryClient.refetchQueries());
  expect(result.current).toMatchObject({ isError: false, summary });
  await shift.end();
});
