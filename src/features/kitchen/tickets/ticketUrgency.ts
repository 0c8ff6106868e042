import { elapsedSeconds } from '@/domain/live/clock/elapsedSeconds';
import { colors } from '@/ui/tokens';
import { isOrderGroupReady, type KitchenTicket } from './isOrderGroupReady';

export type TicketUrgency = 'fresh' | 'warning' | 'late';

export type UrgencyCounts = Record<TicketUrgency, number>;

/** From this share of the alert minutes on, a ticket is about to be late. */
export const WARNING_RATIO = 0.6;

const DEFAULT_ALERT_MINUTES = 10;

export const URGENCY_TONE: Record<TicketUrgency, string | undefined> = {
  fresh: undefined,
  warning: colors.warning,
  late: colors.danger,
};

/** They come from a station's free-form settings, so they may be anything. */
export const readAlertMinutes = (value: unknown): number =>
  typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : DEFAULT_ALERT_MINUTES;

export function ticketUrgency(seconds: number, alertMinutes: unknown): TicketUrgency {
  const limit = readAlertMinutes(alertMinutes);
  const age = Math.max(0, seconds) / 60;
  if (age >= limit) return 'late';
  return age >= limit * WARNING_RATIO ? 'warning' : 'fresh';
}

export function urgencyCounts(ages: readonly number[], alertMinutes: unknown): UrgencyCounts {
  const counts = { fresh: 0, warning: 0, late: 0 };
  for (const seconds of ages) counts[ticketUrgency(seconds, alertMinutes)] += 1;
  return counts;
}

/** Of the orders that the kitchen still works on. */
export const urgencyCountsForOrders = (
  orders: readonly KitchenTicket[],
  alertMinutes: unknown,
  now: number,
) =>
  urgencyCounts(
    orders
      .filter((order) => !isOrderGroupReady(order))
      .map(({ orderCreatedAt }) => elapsedSeconds(orderCreatedAt, now)),
    alertMinutes,
  );
