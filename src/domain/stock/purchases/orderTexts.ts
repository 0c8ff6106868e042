import { isCalendarDate } from '@/core/dates/calendarDate';
import { formatDate } from '@/core/dates/dates';
import { formatCLP, toDecimal } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';

/** A plain day has no time zone: read as an instant, it would be the day before. */
export const formatOrderDate = (date: string) =>
  formatDate(date, undefined, isCalendarDate(date) ? 'UTC' : undefined);

/** A gram may cost less than a peso. */
export const formatUnitCost = (cost: string) =>
  hasCentavos(cost) ? `$${formatQuantity(cost)}` : formatCLP(cost);

/** Whole pesos would change what so little costs by a lot. */
export const hasCentavos = (cost: string) =>
  toDecimal(cost).lessThan(100) && !toDecimal(cost).isInteger();
