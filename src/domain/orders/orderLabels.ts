/*
 * Turns an order's status, channel and number into what a screen shows. Badge and wording come
 * from two separate tables, so a status may have one without the other: PAID, SHIPPED and EXPIRED
 * have a badge but no label. A status in neither table gets the unknown badge and a null label
 * instead of an error.
 */
import type { OrderStatus, PosOrder } from './types';

const STATUS_LABELS: Readonly<Record<OrderStatus, string>> = {
  PENDING: 'Abierto',
  PREPARING: 'En cocina',
  READY: 'Listo',
  DELIVERED: 'Entregado',
  COMPLETED: 'Cerrado',
  AWAITING_PICKUP: 'Espera retiro',
  AWAITING_DELIVERY: 'Espera reparto',
  CANCELLED: 'Cancelado',
  VOIDED: 'Anulado',
  REFUNDED: 'Reembolsado',
};

/** The badge of each status; online orders bring three statuses of their own. */
export const ORDER_STATUS_META = {
  PENDING: { tone: 'waiting', icon: 'Clock3' },
  PREPARING: { tone: 'cooking', icon: 'ChefHat' },
  PAID: { tone: 'money', icon: 'CheckCircle2' },
  READY: { tone: 'ready', icon: 'CheckCircle2' },
  AWAITING_PICKUP: { tone: 'money', icon: 'ShoppingBag' },
  AWAITING_DELIVERY: { tone: 'waiting', icon: 'Bike' },
  SHIPPED: { tone: 'waiting', icon: 'Bike' },
  DELIVERED: { tone: 'closed', icon: 'CheckCircle2' },
  COMPLETED: { tone: 'closed', icon: 'CheckCircle2' },
  CANCELLED: { tone: 'void', icon: 'XCircle' },
  VOIDED: { tone: 'void', icon: 'XCircle' },
  REFUNDED: { tone: 'void', icon: 'XCircle' },
  EXPIRED: { tone: 'expired', icon: 'XCircle' },
} as const;

const UNKNOWN_STATUS_META = { tone: 'unknown', icon: 'CircleHelp' } as const;

export type OrderStatusMeta =
  (typeof ORDER_STATUS_META)[keyof typeof ORDER_STATUS_META] | typeof UNKNOWN_STATUS_META;

/**
 * The cast only satisfies the compiler. Null, undefined or a status such as LOST finds no entry
 * and falls through to the unknown badge.
 */
export const orderStatusMeta = (status: string | null | undefined): OrderStatusMeta =>
  ORDER_STATUS_META[status as keyof typeof ORDER_STATUS_META] ?? UNKNOWN_STATUS_META;

/** An online order is only here once somebody has accepted it. */
export function orderStatusLabel(
  status: string | null | undefined,
  { fromOnline = false } = {},
): string | null {
  // Only PENDING reads differently for an online order: Aceptado instead of Abierto.
  if (status === 'PENDING' && fromOnline) return 'Aceptado';
  // Null leaves it to the caller what to show for a status without wording.
  return STATUS_LABELS[status as OrderStatus] ?? null;
}

/**
 * A missing or empty channel doesn't count as online, while any other value than POS does, even
 * one that is new to the app.
 */
export const isOnlineOriginChannel = (channel: string | null | undefined) =>
  Boolean(channel) && channel !== 'POS';

/** The short name that people call an order by. */
export const orderLabel = ({ orderNumber, id }: Pick<PosOrder, 'orderNumber' | 'id'>) =>
  `#${orderNumber || id.slice(0, 6).toUpperCase()}`;
