import { addDays, isCalendarDate } from '@/core/dates/calendarDate';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';

/** A delivery may be late. */
const PATIENCE_DAYS = 7;

type Reading = {
  /** How long the supplier takes. Null where nobody has said it. */
  leadDays: number | null;
  today: string;
  dayOf: (instant: number) => string;
};

/** Whether what an order has not brought yet should have come so long ago that nobody can count on it. */
export function isOverdue(
  { status, expectedDate, orderDate }: Pick<PurchaseOrder, 'status' | 'expectedDate' | 'orderDate'>,
  { leadDays, today, dayOf }: Reading,
): boolean {
  // Until it is approved, no supplier knows of it: another one would buy all of it twice.
  if (status === 'DRAFT') return false;
  const promised = expectedDate?.slice(0, 10) ?? '';
  const due = isCalendarDate(promised)
    ? promised
    : addDays(dayOf(Date.parse(orderDate)), leadDays ?? 0);
  return addDays(due, PATIENCE_DAYS) < today;
}
