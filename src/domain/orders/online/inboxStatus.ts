import { orderStatusLabel } from '../orderLabels';
import type { OrderStatus } from '../types';
import type { OnlineOrder, OnlineOrderStatus } from './types';

export type InboxStatus = {
  label: string;
  tone: 'pending' | 'active' | 'done' | 'dead' | 'muted';
};

const ONLINE_STATUSES: Readonly<Record<OnlineOrderStatus, InboxStatus>> = {
  PENDING: { label: 'Sin confirmar', tone: 'pending' },
  PAID: { label: 'Aceptado', tone: 'active' },
  PREPARING: { label: 'En preparación', tone: 'active' },
  SHIPPED: { label: 'En camino', tone: 'active' },
  DELIVERED: { label: 'Entregado', tone: 'done' },
  CANCELLED: { label: 'Cancelado', tone: 'dead' },
};

const SALE_TONES: Readonly<Record<OrderStatus, InboxStatus['tone']>> = {
  PENDING: 'active',
  PREPARING: 'active',
  READY: 'active',
  DELIVERED: 'done',
  COMPLETED: 'muted',
  AWAITING_PICKUP: 'active',
  AWAITING_DELIVERY: 'active',
  CANCELLED: 'dead',
  VOIDED: 'dead',
  REFUNDED: 'dead',
};

/**
 * Once accepted, an online order is shown by the state of its sale; but only the online order knows
 * that it was cancelled by the customer or is on its way.
 */
export function resolveInboxStatus({
  status,
  posOrderStatus,
}: Pick<OnlineOrder, 'status' | 'posOrderStatus'>): InboxStatus {
  if (status === 'CANCELLED' || status === 'SHIPPED') return ONLINE_STATUSES[status];
  const tone = posOrderStatus && SALE_TONES[posOrderStatus];
  const label = orderStatusLabel(posOrderStatus, { fromOnline: true });
  if (tone && label) return { label, tone };
  return ONLINE_STATUSES[status] ?? { label: status, tone: 'muted' };
}
