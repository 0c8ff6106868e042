/*
 * Draws one ticket of the history as a pressable row: icon, title, total, kind, time and status.
 * The kind comes from orderKind and picks both the icon and the word before the time, while
 * ticketStatus gives the status text and its colour. Times are formatted in the zone passed in,
 * not in that of the device.
 */
import Bike from 'lucide-react-native/icons/bike';
import Globe from 'lucide-react-native/icons/globe';
import QrCode from 'lucide-react-native/icons/qr-code';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Store from 'lucide-react-native/icons/store';
import Tablet from 'lucide-react-native/icons/tablet';
import Utensils from 'lucide-react-native/icons/utensils';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { withSoldAt } from '@/domain/orders/offlineMark';
import type { PosOrder } from '@/domain/orders/types';
import { useReviewLabel } from '@/domain/orders/useReviewLabel';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { IconRow, Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, space } from '@/ui/tokens';
import { ORDER_KIND_LABEL, type OrderKind, orderKind } from './orderKind';
import { ticketStatus } from './ticketStatus';

type TicketRowProps = { order: PosOrder; zone: string; onOpen: (id: string) => void };

/**
 * The memo holds while the order object, the zone and onOpen stay the same, so the parent should
 * pass a stable function. That is why onOpen takes the id instead of being bound to one order.
 */
export const TicketRow = memo(function TicketRow({ order, zone, onOpen }: TicketRowProps) {
  const kind = orderKind(order);
  const { label, color } = ticketStatus(order);
  // A review label, if there is one, replaces the text of the status but not its colour, which
  // still follows the order's own status.
  const status = useReviewLabel(order) ?? label;
  const title = accountTitle(order);
  const total = formatCLP(order.total);
  // The sale time may need a mark of its own, so the formatted creation time goes through
  // withSoldAt together with the order. The result stands after the kind, as in "Mesa · …" for an
  // order at a table.
  const time = withSoldAt(formatDateTime(order.createdAt, undefined, zone), order);
  return (
    <IconRow
      {...KIND_LOOKS[kind]}
      title={title}
      amount={<Text style={[styles.total, tabularNums]}>{total}</Text>}
      subtitle={
        <View style={styles.line}>
          {/* On a narrow phone it takes two lines, so that the time can always be read. */}
          <Text variant="caption" tone="muted" style={styles.fill}>
            {`${ORDER_KIND_LABEL[kind]} · ${time}`}
          </Text>
          <Text variant="caption" style={{ color }}>
            {status}
          </Text>
        </View>
      }
      accessibilityLabel={[title, ORDER_KIND_LABEL[kind], status, total].join(', ')}
      onPress={() => onOpen(order.id)}
    />
  );
});

/**
 * The record must name every OrderKind, so adding a kind without an icon and a tone fails type
 * checking. It can stand below the component because it is read at render time, after the module
 * has loaded.
 */
const KIND_LOOKS: Readonly<Record<OrderKind, { icon: Icon; tone: string }>> = {
  online: { icon: Globe, tone: colors.info },
  kiosk: { icon: Tablet, tone: colors.info },
  qr: { icon: QrCode, tone: colors.info },
  delivery: { icon: Bike, tone: colors.warning },
  pickup: { icon: ShoppingBag, tone: colors.warning },
  table: { icon: Utensils, tone: colors.accent },
  takeaway: { icon: ShoppingBag, tone: colors.textMuted },
  local: { icon: Store, tone: colors.textMuted },
};

/**
 * The kind and time take the width that the status leaves over, and wrap inside it.
 */
const styles = StyleSheet.create({
  total: { fontWeight: font.weight.bold },
  line: { flexDirection: 'row', gap: space.sm },
  fill: { flex: 1 },
});
