/*
 * Checks `isOverdue` with a fixed today of 2026-12-31 and an order placed on 2026-12-01, so each
 * row varies just the promised date, the lead time or the status.
 */
import { isOverdue } from './isOverdue';

const reading = {
  today: '2026-12-31',
  dayOf: (instant: number) => new Date(instant).toISOString().slice(0, 10),
};

// Seven days of patience end on the day itself: 2026-12-24 gives 2026-12-31, which isn't before
// today, while 2026-12-23 gives 2026-12-30 and is late.
test.each<
  [string, expectedDate: string | null, leadDays: number | null, expected: boolean, status?: string]
>([
  ['promised a week ago', '2026-12-24', null, false],
  ['promised over a week ago', '2026-12-23', null, true],
  ['promised for next year, however long ago it was ordered', '2027-01-20', null, false],
  ['from a supplier who takes long', null, 30, false],
  ['from a supplier who takes a day', null, 1, true],
  ['from nobody knows how far', null, null, true],
  ['that nobody has approved', '2026-12-02', null, false, 'DRAFT'],
])('goods %s are overdue or not', (_case, expectedDate, leadDays, expected, status = 'SENT') => {
  const order = { status, orderDate: '2026-12-01T15:00:00.000Z', expectedDate };
  expect(isOverdue(order, { ...reading, leadDays })).toBe(expected);
});
