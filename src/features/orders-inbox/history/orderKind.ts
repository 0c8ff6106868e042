/*
 * Sorts an order into one of eight kinds and names each for display. The kinds are the keys of the
 * label table, so no kind can exist without a label.
 */
import type { PosOrder } from '@/domain/orders/types';

export const ORDER_KIND_LABEL = {
  online: 'Web',
  kiosk: 'Kiosco',
  qr: 'QR',
  delivery: 'Delivery',
  pickup: 'Encargo',
  table: 'Mesa',
  takeaway: 'Para llevar',
  local: 'Mostrador',
} as const;

export type OrderKind = keyof typeof ORDER_KIND_LABEL;

type Classified = Pick<PosOrder, 'channel' | 'diningMode' | 'status' | 'tableId'>;

/** Where an order came from says more than how it is served. */
export function orderKind({ channel, diningMode, status, tableId }: Classified): OrderKind {
  // The first match wins, so the order of these checks is the rule: an online order for delivery
  // is "online", and a table counts before takeaway. What matches nothing is a counter sale.
  if (channel === 'ONLINE') return 'online';
  if (channel === 'KIOSK') return 'kiosk';
  if (channel === 'QR') return 'qr';
  if (diningMode === 'DELIVERY' || status === 'AWAITING_DELIVERY') return 'delivery';
  if (status === 'AWAITING_PICKUP') return 'pickup';
  if (tableId) return 'table';
  return diningMode === 'TAKEAWAY' ? 'takeaway' : 'local';
}
