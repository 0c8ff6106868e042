import { Decimal } from 'decimal.js';
import { addDays, businessDateAt } from '@/core/dates/calendarDate';
import { offsetAt, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { dayStartHour } from '@/domain/branches/dayStartHour';
import { found } from '../../engine/refusal';
import type { Service } from '../../engine/service';
import type { Order } from '../../records/sales';
import { type Branch, rowsOf, type State } from '../../state';
import { amountPaid, isReceived, isSettled } from '../pricing';

const DAY_MS = 24 * 60 * 60_000;

/** Working days of the branch, which may go on past midnight, both of them included. */
export type Days = {
  dateFrom: string;
  dateTo: string;
  /** An instant before the end of the last day: nothing counts from there on. */
  until?: string;
};

/**
 * An order that is paid for. It stays one when its money goes back: refunds are counted apart, as in the
 * closing of the till that took it.
 */
export type Sale = {
  order: Order;
  /** When the last of its money came in. */
  soldAt: string;
  /** What it brought in, without tips. */
  total: Decimal;
};

const isGivenUp = ({ status }: Order) => status === 'CANCELLED' || status === 'VOIDED';

/** Nobody completes an order that isn't paid. */
const isPaid = (order: Order) =>
  order.status === 'COMPLETED' || order.status === 'REFUNDED' || isSettled(order);

/** Undefined as long as nobody has paid. */
function paidAt({ payments, paidOnWeb, status, createdAt }: Order): string | undefined {
  const last = payments.findLast(isReceived);
  // Paid on the web, or given away whole.
  const isPaidAtOnce = paidOnWeb !== undefined || status === 'COMPLETED';
  return last?.createdAt ?? (isPaidAtOnce ? createdAt : undefined);
}

/** Answers whether an instant lies in those days of the branch. */
export function within({ settings, timeZone }: Branch, { dateFrom, dateTo, until }: Days) {
  const time = `${String(dayStartHour(settings)).padStart(2, '0')}:00`;
  const start = zonedWallTimeToUtcIso(dateFrom, time, timeZone);
  const end = zonedWallTimeToUtcIso(addDays(dateTo, 1), time, timeZone);
  return (instant: string) =>
    instant >= start && instant < end && (until === undefined || instant <= until);
}

/** The same days some days earlier, up to the time that it is now: today isn't over. */
export function daysEarlier(
  { clock }: Service,
  { timeZone }: Branch,
  { dateFrom, dateTo }: Days,
  count: number,
): Days {
  const now = clock.now().getTime();
  const then = now - count * DAY_MS;
  // The clocks may have changed since.
  const changed = offsetAt(now, timeZone) - offsetAt(then, timeZone);
  return {
    dateFrom: addDays(dateFrom, -count),
    dateTo: addDays(dateTo, -count),
    until: new Date(then + changed).toISOString(),
  };
}

/** What a branch sold. Home, reports and closings all count these. */
export function salesOf(state: State, branch: Branch, days: Days): Sale[] {
  const isInTime = within(branch, days);
  return rowsOf(state.orders, branch.tenantId).flatMap((order) => {
    if (order.locationId !== branch.id || isGivenUp(order)) return [];
    const soldAt = paidAt(order);
    if (!soldAt || !isInTime(soldAt) || !isPaid(order)) return [];
    return [{ order, soldAt, total: amountPaid(order) }];
  });
}

/** What the branch's clocks showed at a sale, as if that were UTC. */
export function clockAt({ soldAt }: Sale, { timeZone }: Branch): Date {
  const instant = Date.parse(soldAt);
  return new Date(instant + offsetAt(instant, timeZone));
}

export const sumOf = <Item>(items: readonly Item[], amountOf: (item: Item) => Decimal.Value) =>
  items.reduce((sum, item) => sum.plus(amountOf(item)), new Decimal(0));

export const totalOf = (sales: readonly Sale[]) => sumOf(sales, ({ total }) => total);

/** In whole pesos, and nothing where nothing was sold. */
export const averageOf = (total: Decimal, count: number) =>
  count ? total.div(count).toDecimalPlaces(0) : new Decimal(0);

/** In per cent, with one decimal. Null when there is nothing to compare with. */
export const changeSince = (before: Decimal, now: Decimal) =>
  before.isZero() ? null : now.minus(before).div(before.abs()).times(100).toDecimalPlaces(1);

export const directionOf = (change: Decimal | null) => {
  if (!change || change.isZero()) return 'flat';
  return change.isPositive() ? 'up' : 'down';
};

export const branchNamed = ({ state }: Service, id: string): Branch =>
  found(state.branches.get(id), 'la sucursal');

/** The working day of an instant. */
export const dayAt = ({ settings, timeZone }: Branch, instant: number) =>
  businessDateAt(instant, dayStartHour(settings), timeZone);

export const todayAt = ({ clock }: Service, branch: Branch) => dayAt(branch, clock.now().getTime());
