import { isTimeout, withinLimit } from '@/core/api/timeLimit';
import { HOW_TO_MAKE_ROOM } from '@/platform/keyValueStore/howToMakeRoom';
import { isOutOfRoom } from '@/platform/keyValueStore/makeRoom';
import { saveCartNow, useActiveOrderStore } from '../../cart/activeOrderStore';
import { SaleProblem } from '../../SaleProblem';
import { keepSale, noteSale } from './noteSale';
import type { SaleProgress } from './types';

const STORE_LIMIT_MS = 3000;

const store = () => withinLimit(saveCartNow(), { milliseconds: STORE_LIMIT_MS });

/** After a sale. At worst, a crash brings the cart back, and the server knows it again. */
export const storeCart = () => store().catch(() => undefined);

/** The device may forget what is about to be sent. */
export class NotStored extends SaleProblem {}

/** The cart whose cashier knows that the device has no room for it. */
let unstoredCart: string | null = null;

/**
 * Awaited before each request that sells or pays, so that the device knows of it after a crash. One that
 * can't keep it says so before any money is taken, and once: it must not stop the till.
 */
export async function storeBeforeSending() {
  try {
    await store();
  } catch (error) {
    const { committedOfflineId } = useActiveOrderStore.getState();
    const isSlow = isTimeout(error);
    if (isSlow || unstoredCart === committedOfflineId) return;
    unstoredCart = committedOfflineId;
    const [problem, wayOut] = isOutOfRoom(error)
      ? ['no tiene espacio para guardar', HOW_TO_MAKE_ROOM]
      : ['no pudo guardar', 'Si pasa otra vez, reiniciá el equipo.'];
    throw new NotStored(
      `Este equipo ${problem} la venta: si la app se cierra, podría cobrarse dos veces. Tocá de nuevo para seguir así. ${wayOut}`,
    );
  }
}

/** To be awaited before the request that makes or pays its order. */
export async function rememberSent(sale: SaleProgress) {
  noteSale(sale, 'orderSent');
  keepSale(sale);
  if (!sale.isAccount) await storeBeforeSending();
}
