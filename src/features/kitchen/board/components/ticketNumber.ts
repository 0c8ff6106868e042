/*
 * Writes an order's number as tickets show it, such as `#12`.
 */
import type { KdsOrder } from '@/domain/kitchen/screens/types';

/**
 * Undefined gives the dash too, while 0 still gives `#0`.
 */
export const ticketNumber = ({ orderNumber }: Pick<KdsOrder, 'orderNumber'>) =>
  orderNumber == null ? '—' : `#${orderNumber}`;
