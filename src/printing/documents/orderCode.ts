import type { PosOrder } from '@/domain/orders/types';

const PREFIX = 'KOVA:ORDER:';
const ORDER_CODE = /^KOVA:ORDER:([\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12})$/i;

/** The id on tickets of a sale that the server doesn't know yet. */
export const OFFLINE_ORDER_ID = 'offline';

/** What the code on an order's tickets holds. Empty for an offline sale: nobody could look it up. */
export function orderPrintQr({ id, qrToken }: Pick<PosOrder, 'id' | 'qrToken'>): string {
  if (qrToken) return qrToken;
  return id === OFFLINE_ORDER_ID ? '' : `${PREFIX}${id}`;
}

/** Null for anything else, the tokens of pickups included: only the server can read those. */
export const orderIdFromQr = (scanned: string): string | null =>
  ORDER_CODE.exec(scanned.trim())?.[1] ?? null;
