import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import type { PosOrder } from '@/domain/orders/types';

const PREFIX = 'KOVA:ORDER:';

/** What the code on an order's tickets holds. Empty for an offline sale: nobody could look it up. */
export function orderPrintQr({ id, qrToken }: Pick<PosOrder, 'id' | 'qrToken'>): string {
  if (qrToken) return qrToken;
  return id === OFFLINE_ORDER_ID ? '' : `${PREFIX}${id}`;
}
