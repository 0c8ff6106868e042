/*
 * Gives a ticket its status text and colour. The text depends on the channel as well, since an
 * order of online origin is worded differently.
 */
import { isOnlineOriginChannel, orderStatusLabel } from '@/domain/orders/orderLabels';
import type { OrderStatus, PosOrder } from '@/domain/orders/types';
import { colors } from '@/ui/tokens';

const STATUS_COLORS: Readonly<Record<OrderStatus, string>> = {
  PENDING: colors.warning,
  PREPARING: colors.warning,
  READY: colors.accent,
  DELIVERED: colors.accent,
  AWAITING_PICKUP: colors.accent,
  AWAITING_DELIVERY: colors.accent,
  COMPLETED: colors.success,
  VOIDED: colors.textFaint,
  CANCELLED: colors.danger,
  REFUNDED: colors.warning,
};

/**
 * Both fallbacks serve a status that the type does not list: it shows its raw code in a muted
 * colour.
 */
export const ticketStatus = ({ status, channel }: Pick<PosOrder, 'status' | 'channel'>) => ({
  label: orderStatusLabel(status, { fromOnline: isOnlineOriginChannel(channel) }) ?? status,
  color: STATUS_COLORS[status] ?? colors.textMuted,
});
