/*
 * Gathers the day of one branch into a single answer: sales, till, waiting online orders, alerts,
 * reservations, shifts and closings. The route takes the branch from the caller and the date from
 * `todayAt`, and hands them to the helpers below, so that all parts speak of the same branch and
 * day. Closings and shifts are fetched once, because the lists and the alerts both draw on them.
 */
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { branchOf, mayDo } from '../engine/access';
import type { Caller, Flow, Service } from '../engine/service';
import type { Till } from '../records/sales';
import { type Branch, rowsOf } from '../state';
import { unseenAlerts } from './demandForecast';
import { isLow, stockOf } from './inventoryItems';
import { sparklineOf } from './reports/overview';
import { refundsOf } from './reports/refundReport';
import {
  averageOf,
  branchNamed,
  changeSince,
  type Days,
  daysEarlier,
  directionOf,
  salesOf,
  todayAt,
  totalOf,
  within,
} from './reports/sales';
import { openShiftsAt, workerOf } from './staffShifts';
import { activeTill, tillView } from './tills';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
/** Nobody works longer: such a shift was forgotten. */
const LONGEST_SHIFT_HOURS = 12;
const CLOSINGS_SHOWN = 5;

/** The day of the caller's branch in figures. */
export const homeSummary: Flow = (api, service) => {
  api.get('/home/summary', (c) => {
    const caller = c.get('caller');
    const branch = branchNamed(service, branchOf(caller));
    const date = todayAt(service, branch);
    // One day as a range, the form in which the report helpers take their dates.
    const today = { dateFrom: date, dateTo: date };
    // Holds all closings of the branch, the newest at index 0. The alert reads its difference from
    // that one, and the list shows the first five.
    const closings = closingsOf(service, branch);
    const activeShifts = shiftsNow(service, branch);
    // A caller without REPORTS_DAILY gets null for the sales and still sees the rest. Low stock
    // and demand alerts count for the whole business, since its branches share one stock; the
    // other figures belong to the branch.
    return c.json({
      branchId: branch.id,
      date,
      salesToday: mayDo(caller, PERMISSIONS.REPORTS_DAILY) ? salesOn(service, branch, date) : null,
      cashSession: tillNow(service, caller, branch),
      onlinePending: waitingOrders(service, branch),
      alerts: {
        lowStockCount: stockOf(service.state, branch.tenantId).filter(isLow).length,
        forgottenShifts: activeShifts.filter(({ isStale }) => isStale).length,
        recentRefundsCount: refundsOf(service.state, branch, today).length,
        demandAlerts: unseenAlerts(service.state, branch.tenantId).length,
        lastArqueoDifference: closings[0]?.difference ?? null,
      },
      reservationsToday: reservationsOn(service, branch, today),
      activeShifts,
      recentClosures: closings.slice(0, CLOSINGS_SHOWN),
    });
  });
};

function salesOn(service: Service, branch: Branch, date: string) {
  const { state } = service;
  const today = { dateFrom: date, dateTo: date };
  // Moves today's range back by whole days, so 7 compares with the same weekday of last week.
  const soldBefore = (daysAgo: number) =>
    totalOf(salesOf(state, branch, daysEarlier(service, branch, today, daysAgo)));
  const sales = salesOf(state, branch, today);
  const total = totalOf(sales);
  // There may be no change to tell. The percentage is then null, which a client must not read as
  // 0.
  const sinceYesterday = changeSince(soldBefore(1), total);
  return {
    total: total.toFixed(2),
    direction: directionOf(sinceYesterday),
    deltaVsYesterdayPct: sinceYesterday?.toNumber() ?? null,
    deltaVsLastWeekPct: changeSince(soldBefore(7), total)?.toNumber() ?? null,
    sparkline: sparklineOf(sales, branch, today),
    orderCount: sales.length,
    avgTicket: averageOf(total, sales.length).toFixed(2),
  };
}

function tillNow(service: Service, caller: Caller, { id, tenantId }: Branch) {
  const { state } = service;
  const isOpen = ({ status, locationId }: Till) => status === 'OPEN' && locationId === id;
  // The till that `activeTill` finds for this caller wins. Otherwise the first open till of the
  // branch is shown, and null if there is none.
  const till = activeTill(service, caller, id) ?? rowsOf(state.tills, tenantId).find(isOpen);
  return till ? { id: till.id, expectedCash: tillView(state, till).expectedCash } : null;
}

function waitingOrders({ state, clock }: Service, { id, tenantId }: Branch) {
  const waiting = rowsOf(state.onlineOrders, tenantId).filter(
    (order) => order.branchId === id && order.status === 'PENDING',
  );
  const now = clock.now().getTime();
  // `now` takes part in the minimum so that an empty list gives an age of 0; without it, Math.min
  // would return Infinity. An order from 12 minutes and 40 seconds ago counts as 12.
  const oldest = Math.min(now, ...waiting.map(({ createdAt }) => Date.parse(createdAt)));
  return { count: waiting.length, oldestAgeMinutes: Math.floor((now - oldest) / MINUTE_MS) };
}

function reservationsOn({ state }: Service, branch: Branch, days: Days) {
  // Built from the branch and not only from the dates, because it has to tell on which day a
  // `startAt` falls there.
  const isToday = within(branch, days);
  // Only reservations still expected are listed. Sorting `startAt` as text gives the order of time
  // as long as all have the same ISO format.
  return rowsOf(state.reservations, branch.tenantId)
    .filter(({ locationId, startAt }) => locationId === branch.id && isToday(startAt))
    .filter(({ status }) => status === 'PENDING' || status === 'CONFIRMED')
    .sort((a, b) => a.startAt.localeCompare(b.startAt))
    .map(({ id, startAt, customerName, partySize }) => ({ id, startAt, customerName, partySize }));
}

function shiftsNow({ state, clock }: Service, { id, tenantId }: Branch) {
  return openShiftsAt(state, tenantId, id).map((shift) => {
    const { firstName, lastName } = workerOf(state, shift);
    // Only full hours count: after 11 hours and 59 minutes the age is 11 and the shift still
    // passes, and at 12 hours exactly it is stale.
    const ageHours = Math.floor((clock.now().getTime() - Date.parse(shift.clockedInAt)) / HOUR_MS);
    return {
      id: shift.id,
      userName: `${firstName} ${lastName}`,
      clockedInAt: shift.clockedInAt,
      ageHours,
      isStale: ageHours >= LONGEST_SHIFT_HOURS,
    };
  });
}

/** The latest first. */
const closingsOf = ({ state }: Service, branch: Branch) =>
  rowsOf(state.tills, branch.tenantId)
    .filter(({ locationId, status }) => locationId === branch.id && status === 'CLOSED')
    .sort((a, b) => String(b.closedAt).localeCompare(String(a.closedAt)))
    .map(({ id, closedAt, difference }) => ({ id, closedAt, difference }));
