import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { isOnline } from '@/domain/sales/offline-queue/offlineQueue';
import {
  getOfflineSales,
  refreshOfflineSales,
  subscribeToOfflineSales,
} from '@/domain/sales/offline-queue/offlineSalesList';

const dedupeKey = 'kitchen-unreached';

let isWatching = false;

/** With screens of its own, the kitchen hears of the order once it is sent, and must not hear of it twice. */
export async function warnKitchenUnreached(hasScreens: boolean) {
  addToast(UNREACHED);
  if (!hasScreens || isWatching) return;
  isWatching = true;
  await refreshOfflineSales().catch(() => undefined);
  const stop = subscribeToOfflineSales(() => {
    // Without a line, it was taken off the list by hand.
    if (!isOnline() || getOfflineSales().some(({ parts }) => parts.order)) return;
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
