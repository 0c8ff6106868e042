import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { isOnline } from '@/domain/sales/offline-queue/offlineQueue';
import {
  getOfflineSales,
  refreshOfflineSales,
  subscribeToOfflineSales,
} from '@/domain/sales/offline-queue/offlineSalesList';

const dedupeKey = 'kitchen-unreached';

let isWatching = false;

const unsentOrders = () => getOfflineSales().filter(({ parts }) => parts.order);

/** With screens of its own, the kitchen hears of the order once it is sent, and must not hear of it twice. */
export async function warnKitchenUnreached(hasScreens: boolean) {
  addToast(UNREACHED);
  if (!hasScreens || isWatching) return;
  isWatching = true;
  await refreshOfflineSales().catch(() => undefined);
  const seen = new Set(unsentOrders().map(({ key }) => key));
  const stop = subscribeToOfflineSales(() => {
    const unsent = unsentOrders();
    for (const { key } of unsent) seen.add(key);
    // Without a line, it was taken off the list by hand.
    if (!isOnline() || unsent.some(({ error }) => error === null)) return;
    // What waits for a till or for another menu may do so all day, and must not hide that the rest arrived.
    if (unsent.length > 0 && unsent.length === seen.size) return;
    stop();
    isWatching = false;
    addToast(ARRIVED);
  });
}

const UNREACHED: AddToastOptions = {
  title: 'La comanda no llegó a la cocina',
  description:
    'Este equipo no tiene impresora y sin conexión no puede usar otra. Avisá el pedido a la cocina.',
  color: 'warning',
  timeout: 0,
  dedupeKey,
};

const ARRIVED: AddToastOptions = {
  title: 'La comanda ya está en la pantalla de cocina',
  description: 'Llegó al volver la conexión. Si la avisaste, contales que es la misma.',
  color: 'success',
  timeout: 10_000,
  dedupeKey,
};
