/*
 * Heads the page with the marks of an order (status, channel, dining mode, table), its total and
 * how its payment stands, followed by the scheduled time and the notes on the whole order. The
 * marks are read from the order as it was passed, the total from useAsSold and the payment from
 * usePaymentState. Tables at the end of the file turn statuses and dining modes into colours,
 * icons and words, with a fallback for values they don't hold.
 */
import Bike from 'lucide-react-native/icons/bike';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Utensils from 'lucide-react-native/icons/utensils';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { resolveInboxStatus } from '@/domain/orders/online/inboxStatus';
import type { OnlineOrder, OnlineOrderStatus } from '@/domain/orders/online/types';
import { Badge, Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, space } from '@/ui/tokens';
import { ScheduledOrderNote } from '../online/ScheduledOrderNote';
import { useAsSold } from '../online/useAsSold';
import { usePaymentState } from '../online/usePaymentState';
import { channelMeta } from '../rules/channelMeta';
import { OnlineOrderInstructions } from './OnlineOrderInstructions';

/** How the order stands, where it came from and what it comes to. */
export function OnlineOrderSummary({ order }: { order: OnlineOrder }) {
  const payment = usePaymentState(order);
  // Only the total is taken from here. The list of dishes goes through the same hook, so the
  // amount at the top belongs with the lines below it.
  const { total } = useAsSold(order).order;
  return (
    <>
      <View style={styles.marks}>
        <Badge
          label={resolveInboxStatus(order).label}
          color={STATUS_COLORS[order.status] ?? colors.textMuted}
        />
        <Mark {...channelMeta(order.channel)} />
        {order.diningMode ? <Mark {...diningModeMark(order.diningMode)} /> : null}
        {order.tableCode ? <Text variant="caption">{`Mesa ${order.tableCode}`}</Text> : null}
      </View>
      <View>
        <Text variant="caption" tone="muted">
          Total
        </Text>
        <Text style={[styles.total, tabularNums]}>{formatCLP(total)}</Text>
        <Text variant="caption" style={{ color: payment.isPaid ? colors.success : colors.warning }}>
          {`Pago: ${payment.label}`}
        </Text>
      </View>
      <ScheduledOrderNote scheduledAt={order.scheduledAt} />
      <OnlineOrderInstructions notes={order.notes} orderLevel />
    </>
  );
}

/**
 * The type asks for a colour for each known status, so adding one to the union fails to compile
 * until it is listed here. The badge still falls back to the muted colour, because at run time a
 * status can be one that the type doesn't know.
 */
const STATUS_COLORS: Readonly<Record<OnlineOrderStatus, string>> = {
  PENDING: colors.warning,
  PAID: colors.accent,
  PREPARING: colors.warning,
  SHIPPED: colors.info,
  DELIVERED: colors.success,
  CANCELLED: colors.danger,
};

/**
 * Keyed by plain text and not by a union, so a lookup may find nothing; diningModeMark covers
 * that.
 */
const DINING_MODES: Readonly<Record<string, { icon: Icon; label: string }>> = {
  DINE_IN: { icon: Utensils, label: 'En local' },
  TAKEAWAY: { icon: ShoppingBag, label: 'Para llevar' },
  DELIVERY: { icon: Bike, label: 'Delivery' },
};

/**
 * Gives the full props of a Mark, ready to be spread. A mode outside the table keeps its own text
 * as label: "PICKUP" would show a bag and the word PICKUP.
 */
const diningModeMark = (mode: string) => ({
  color: colors.textMuted,
  ...(DINING_MODES[mode] ?? { icon: ShoppingBag, label: mode }),
});

/**
 * What channelMeta returns is spread into the same props, so it has to provide these three as
 * well.
 */
type MarkProps = { icon: Icon; label: string; color: string };

/**
 * The icon is renamed on the way in because JSX takes a lower-case tag for a built-in element and
 * not for a component.
 */
const Mark = ({ icon: Glyph, label, color }: MarkProps) => (
  <View style={styles.mark}>
    <Glyph size={16} color={color} />
    <Text variant="caption" style={{ color }}>
      {label}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  marks: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.md },
  mark: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  total: { fontSize: font.size.xxl, lineHeight: 42, fontWeight: font.weight.black },
});
