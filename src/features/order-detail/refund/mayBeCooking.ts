import { serviceNow } from '@/core/dates/serviceClock';
import { isClosed } from '@/domain/orders/orderActions';
import type { OrderStatus, PosOrder } from '@/domain/orders/types';

const COOKED: readonly OrderStatus[] = ['READY', 'DELIVERED'];
/** A sale of the counter is closed as soon as it is paid, and says nothing of its dishes. */
const SERVED_BY_THEN_MS = 2 * 3_600_000;

/** Whether somebody in the kitchen may still wait for the dishes of an order, or prepare them. */
export const mayBeCooking = ({ status, createdAt }: Pick<PosOrder, 'status' | 'createdAt'>) =>
  isClosed(status)
    ? serviceNow() - Date.parse(createdAt) < SERVED_BY_THEN_MS
    : !COOKED.includes(status);
