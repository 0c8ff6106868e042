import { steadyNow } from '@/core/dates/deviceClock';
import { hapticTap } from '@/core/haptics/haptics';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import { CHIME_WINDOW_MS } from '@/domain/live/chime/chimeTiming';

/** An order has an event and a place in the list of those that wait, and either may come first. */
const announcedIds = new Set<string>();

/** Of an event that didn't name its order: kept for the next one that the list brings. */
type Place = { since: number };

/** What the last notice tells of. */
let news = { notice: '', count: 0, waitingIds: new Set<string | Place>() };
let lastOrderAt = 0;

/** Tells of each order once. Those that arrive while the notice of the last one is up are counted on it. */
export function announceOnlineOrder(id?: unknown) {
  const now = steadyNow();
  const order = typeof id === 'string' ? id : { since: now };
  if (typeof order === 'string') {
    if (announcedIds.has(order)) return;
    announcedIds.add(order);
    if (takesPlace(order, now)) return;
  }
  hapticTap();
  const isCounted = now - lastOrderAt < CHIME_WINDOW_MS;
  const count = isCounted ? news.count + 1 : 1;
  lastOrderAt = now;
  const notice = addToast({
    title: count === 1 ? 'Nuevo pedido online' : `${count} pedidos nuevos`,
    description: 'Entró un pedido web/QR.',
    color: 'success',
    timeout: CHIME_WINDOW_MS,
    dedupeKey: 'new-online-order',
  });
  news = { notice, count, waitingIds: new Set(isCounted ? [...news.waitingIds, order] : [order]) };
}

function takesPlace(id: string, now: number): boolean {
  const { waitingIds } = news;
  const place = [...waitingIds].find(
    (one) => typeof one !== 'string' && now - one.since < CHIME_WINDOW_MS,
  );
  if (!place) return false;
  waitingIds.delete(place);
  waitingIds.add(id);
  return true;
}

/** Once somebody has seen to all that it tells of, the notice only hides what lies under it. */
export function endAnnouncement(ids: readonly string[]) {
  const { notice, waitingIds } = news;
  const isLast = ids.filter((id) => waitingIds.delete(id)).length > 0 && waitingIds.size === 0;
  if (!isLast) return;
  news.count = 0;
  dismissNotice(notice);
}
