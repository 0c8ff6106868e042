import { hapticTap } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { CHIME_WINDOW_MS } from '@/domain/live/chime/chimeTiming';

/** An order has an event and a place in the list of those that wait, and either may come first. */
const announcedIds = new Set<string>();

let newOrders = 0;
let lastOrderAt = 0;

/** Tells of each order once. Those that arrive while the notice of the last one is up are counted on it. */
export function announceOnlineOrder(id?: unknown) {
  if (typeof id === 'string') {
    if (announcedIds.has(id)) return;
    announcedIds.add(id);
  }
  hapticTap();
  const now = Date.now();
  newOrders = now - lastOrderAt < CHIME_WINDOW_MS ? newOrders + 1 : 1;
  lastOrderAt = now;
  addToast({
    title: newOrders === 1 ? 'Nuevo pedido online' : `${newOrders} pedidos nuevos`,
    description: 'Entró un pedido web/QR.',
    color: 'success',
    timeout: CHIME_WINDOW_MS,
    dedupeKey: 'new-online-order',
  });
}
