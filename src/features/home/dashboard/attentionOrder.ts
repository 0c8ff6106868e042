/*
 * Ranks the home's cards by urgency. Each card has a scoring function that returns points, or null
 * when the card has no place; buildAttentionOrder drops the nulls and sorts the rest from high to
 * low. The scores only mean something against each other, so changing one number can reorder other
 * cards.
 */
import { serviceNow } from '@/core/dates/serviceClock';
import type { HomeSummary, TodayReservation } from '@/domain/reports/homeSummaryQuery';
import { hasAnyAlert, isAlertSet } from './homeAlerts';
import type { HomeCaps } from './useHomeCaps';

export type AttentionKey = 'open-cash' | 'online-pending' | 'alerts' | 'reservations';

type Situation = {
  caps: Pick<HomeCaps, 'canCash' | 'canOnline' | 'canReservations'>;
  data: HomeSummary | undefined;
  isOpenNow: boolean;
  pendingOnlineCount: number;
  now?: number;
};

type Score = number | null;

const MINUTE_MS = 60_000;
/**
 * Caps the points for quantity at 4 × 8 = 32, so 12 orders weigh as much as 8.
 */
const MOST_COUNTED_ORDERS = 8;
const LONG_WAIT_MINUTES = 15;

/** The cards that wait for somebody, the most urgent first. Equal ones keep the order given here. */
export function buildAttentionOrder(situation: Situation): AttentionKey[] {
  const scores: [AttentionKey, Score][] = [
    ['open-cash', scoreClosedTill(situation)],
    ['online-pending', scoreOnlineOrders(situation)],
    ['alerts', scoreAlerts(situation)],
    ['reservations', scoreReservations(situation)],
  ];
  // Array sorting is stable, so equal scores keep the order of the list above.
  return scores
    .filter((entry): entry is [AttentionKey, number] => entry[1] !== null)
    .sort(([, a], [, b]) => b - a)
    .map(([key]) => key);
}

function scoreClosedTill({ caps, data, isOpenNow }: Situation): Score {
  // Without a summary nobody knows whether the till is closed, so the card stays away.
  if (!caps.canCash || !data || data.cashSession) return null;
  return 90 + (isOpenNow ? 25 : 0);
}

function scoreOnlineOrders({ caps, data, pendingOnlineCount }: Situation): Score {
  if (!caps.canOnline || pendingOnlineCount === 0) return null;
  // The summary's count goes before the caller's, which may cover only the orders on screen. Five
  // orders, none waiting long, give 100 + 4 × 5 = 120.
  const { count = pendingOnlineCount, oldestAgeMinutes = 0 } = data?.onlinePending ?? {};
  const waiting = 4 * Math.min(count, MOST_COUNTED_ORDERS);
  return 100 + waiting + (oldestAgeMinutes > LONG_WAIT_MINUTES ? 15 : 0);
}

/**
 * Asks for no permission, unlike the other scores. Each kind of alert adds its points once,
 * however large its value: a till difference and refunds give 80 + 25 + 10 = 115.
 */
function scoreAlerts({ data }: Situation): Score {
  const alerts = data?.alerts;
  if (!alerts || !hasAnyAlert(alerts)) return null;
  return (
    80 +
    (isAlertSet(alerts.lastArqueoDifference) ? 25 : 0) +
    (isAlertSet(alerts.forgottenShifts) ? 15 : 0) +
    (isAlertSet(alerts.recentRefundsCount) ? 10 : 0) +
    (isAlertSet(alerts.lowStockCount) ? 8 : 0) +
    (isAlertSet(alerts.demandAlerts) ? 5 : 0)
  );
}

function scoreReservations({ caps, data, now }: Situation): Score {
  const reservations = data?.reservationsToday ?? [];
  if (!caps.canReservations || reservations.length === 0) return null;
  // Parties that have all begun count as infinitely far away, which leaves 70 points.
  const minutes = minutesToNextReservation(reservations, now) ?? Number.POSITIVE_INFINITY;
  if (minutes <= 60) return 100;
  return minutes <= 120 ? 85 : 70;
}

/** Null when all have begun. */
export function minutesToNextReservation(
  reservations: readonly Pick<TodayReservation, 'startAt'>[],
  now = serviceNow(),
): number | null {
  const ahead = reservations.map(({ startAt }) => Date.parse(startAt) - now);
  // An unreadable date gives NaN, which fails the comparison and drops out. With nothing left
  // Math.min returns Infinity, turned into null below.
  const next = Math.min(...ahead.filter((wait) => wait >= 0));
  return Number.isFinite(next) ? Math.round(next / MINUTE_MS) : null;
}
