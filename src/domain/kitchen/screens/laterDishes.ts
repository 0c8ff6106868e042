import { number } from 'superstruct';
import { serviceNow, timeAsSetNow } from '@/core/dates/serviceClock';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { offlineMarkOf, orderedAt } from '@/domain/orders/offlineMark';
import type { KdsItem, KdsOrder } from './types';

/*
 * The service dates orders, not their dishes. A dessert would look as late as the mains that its guests have eaten:
 * what comes after the rest of its order counts from when a screen of this device first had it.
 */

/** The clocks of a device and the service never agree quite. */
const TOLERANCE_MS = 60_000;
/** More than a long evening brings. */
const MAX_REMEMBERED = 5000;

/** By line: since when it waits. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-later-dishes',
  field: 'byLine',
  value: number(),
  kept: 500,
});

/** What the boards have shown here. A dish that leaves one for a moment isn't new when it returns. */
const seen = new Set<string>();

type Reading = { lines: readonly KdsItem[]; at: number };

/**
 * For each reading of a board, with the one before it. The first one can't tell what has come later. `isReviewed`: an
 * order may have waited for somebody to send it on, and its guests with it.
 */
export function noteLaterDishes(
  lines: readonly KdsItem[],
  before: Reading | undefined,
  isReviewed = false,
) {
  for (const { id } of before?.lines ?? []) seen.add(id);
  const tickets = new Set(before?.lines.map(({ orderId }) => orderId));
  for (const line of lines) {
    if (seen.has(line.id)) continue;
    seen.add(line.id);
    // Of an old order, another station may have had all until now.
    const isLater =
      before &&
      (tickets.has(line.orderId) ||
        (!isReviewed && Date.parse(line.orderCreatedAt) < before.at - TOLERANCE_MS));
    if (isLater) note(line.id, waitsSince(line));
  }
  for (const id of seen) {
    if (seen.size <= MAX_REMEMBERED) break;
    seen.delete(id);
  }
}

/** A round may have waited for the network, too. */
function waitsSince({ notes }: KdsItem) {
  const now = serviceNow();
  return offlineMarkOf(notes)?.isOnPaper ? now : orderedAt(notes, new Date(now).toISOString());
}

type Times = Readonly<Record<string, number>>;

export const useLaterDishes = (): Times => useNotes(({ byLine }) => byLine);

/** The tickets as their oldest dish waits that isn't ready. Those of which only later ones are left let others go first. */
export function ticketsInTurn(orders: readonly KdsOrder[], times: Times): KdsOrder[] {
  const tickets = orders.filter((order) => laterSince(order, times) === null);
  const later = orders
    .flatMap((order) => {
      const since = laterSince(order, times);
      return since === null ? [] : { ...order, orderCreatedAt: new Date(since).toISOString() };
    })
    .sort((a, b) => a.orderCreatedAt.localeCompare(b.orderCreatedAt));
  for (const ticket of later) {
    const since = Date.parse(ticket.orderCreatedAt);
    const next = tickets.findIndex((other) => Date.parse(other.orderCreatedAt) > since);
    tickets.splice(next === -1 ? tickets.length : next, 0, ticket);
  }
  return tickets;
}

/** Null while something is left of what came with the order itself. */
function laterSince({ items }: KdsOrder, times: Times): number | null {
  const open = items.filter(({ kdsStatus }) => kdsStatus !== 'READY').map(({ id }) => times[id]);
  const known = open.filter((time) => time !== undefined);
  return known.length > 0 && known.length === open.length
    ? Math.min(...known.map(timeAsSetNow))
    : null;
}
