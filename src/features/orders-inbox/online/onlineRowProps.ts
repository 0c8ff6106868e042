/*
 * Turns an online order and the current time into what its inbox row shows: labels, colours,
 * warnings, and the accept handler when the row may offer it. `onlineRowProps` calls no hooks and
 * keeps no state, so its caller passes in the clock, the permission and what is known about dishes
 * and prepayment. Small helpers work out origin, service and status, and the three status fields
 * are spread into the result.
 */
import { customerChatMessage } from '@/domain/orders/online/customerChat';
import { type InboxStatus, resolveInboxStatus } from '@/domain/orders/online/inboxStatus';
import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { colors } from '@/ui/tokens';
import { channelMeta } from '../rules/channelMeta';
import { waitingLabel } from '../rules/waitingLabel';
import { isAwaitingTransfer } from './awaitingTransfer';
import { isExpired, isStale } from './onlineOrderSections';

export type OnlineRowProps = ReturnType<typeof onlineRowProps>;

type RowActions = {
  canAccept: boolean;
  /** This very order is being accepted. */
  accepting: boolean;
  /** Dishes that are off by now, by name. */
  unserved?: string;
  /** The branch wants it paid before its kitchen has it. */
  paidFirst?: boolean;
  /** The same function at every render, or all rows are drawn again. */
  onAccept: (id: string) => void;
};

/**
 * Typed by the tones of `InboxStatus`, so a new tone doesn't compile until it has a colour here.
 */
export const TONE_COLOR: Readonly<Record<InboxStatus['tone'], string>> = {
  pending: colors.warning,
  active: colors.accent,
  done: colors.success,
  dead: colors.danger,
  muted: colors.textFaint,
};

/** What the row of an online order shows and offers. */
export function onlineRowProps(
  order: OnlineOrder,
  now: number,
  { canAccept, accepting, onAccept, unserved = '', paidFirst = false }: RowActions,
) {
  const isPending = order.status === 'PENDING';
  const isForLater = isFutureScheduledOrder(order, now);
  const heldByProduct = isPending && order.items.some((item) => item.requiresConfirmation);
  const awaitsTransfer = isAwaitingTransfer(order);
  // One failed condition is enough to withhold `onAccept`: a pending order with a single item that
  // requires confirmation can't be accepted from its row, whatever the user's permission.
  const isAcceptable =
    isPending &&
    canAccept &&
    !isForLater &&
    !heldByProduct &&
    !awaitsTransfer &&
    !paidFirst &&
    !isExpired(order, now);
  return {
    id: order.id,
    idLabel:
      order.shortCode || order.customerName || order.customerPhone || `#${order.id.slice(0, 8)}`,
    channel: order.channel,
    origin: originOf(order),
    service: serviceOf(order),
    scheduledAt: order.scheduledAt,
    waiting: waitingLabel(order.createdAt, now),
    stale: !isForLater && isStale(order.createdAt, now, order.status),
    total: order.total,
    ...statusOf(order, now),
    heldByProduct,
    unserved,
    awaitsTransfer,
    isUnpaid: paidFirst && !awaitsTransfer,
    phone: order.customerPhone,
    chatMessage: customerChatMessage(order),
    /** Takes the row's `id`. Missing where the order can't be accepted from its row. */
    onAccept: isAcceptable ? onAccept : undefined,
    accepting,
  };
}

/**
 * A table's code goes before the channel. An ONLINE order without a table gets an empty string,
 * not a channel label.
 */
function originOf({ tableCode, channel }: OnlineOrder): string {
  if (tableCode) return tableCode;
  return channel === 'ONLINE' ? '' : channelMeta(channel).label;
}

/**
 * A table code or the QR channel means table service, even if `diningMode` says DELIVERY.
 */
function serviceOf({ tableCode, channel, diningMode }: OnlineOrder) {
  if (tableCode || channel === 'QR') return 'Mesa';
  if (diningMode === 'DELIVERY') return 'Delivery';
  return diningMode === 'TAKEAWAY' ? 'Para llevar' : undefined;
}

function statusOf(order: OnlineOrder, now: number) {
  // Asked before the status, so an expired order reads 'Vencido' whatever `resolveInboxStatus`
  // would say of it.
  if (isExpired(order, now)) {
    return { statusKey: 'EXPIRED', statusLabel: 'Vencido', statusColor: colors.textFaint };
  }
  const { status, posOrderStatus } = order;
  const { label, tone } = resolveInboxStatus(order);
  // These two outrank the status of the sale: SHIPPED with a COMPLETED sale keeps the key SHIPPED,
  // while PENDING with a COMPLETED sale gets COMPLETED.
  const isOwnStatus = status === 'CANCELLED' || status === 'SHIPPED';
  return {
    statusKey: isOwnStatus ? status : (posOrderStatus ?? status),
    statusLabel: label,
    statusColor: TONE_COLOR[tone],
  };
}
