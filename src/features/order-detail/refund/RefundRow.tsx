/*
 * Shows one order of the refunds page as a row to press, with its name, total, badge and date. The
 * list it belongs to, not the order's own status, decides badge, color and icon. The row keeps no
 * state and leaves to its parent what a press does.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useZoneHere } from '@/domain/branches/branchZone';
import { withSoldAt } from '@/domain/orders/offlineMark';
import type { PosOrder } from '@/domain/orders/types';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { Badge, IconTile, Text, tabularNums } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { REFUND_LISTS, type RefundListName } from './refundLists';

type RefundRowProps = { order: PosOrder; list: RefundListName; onPress: () => void };

/**
 * The same order would look different under the other list name, so the caller has to pass the
 * list that the row was read from.
 */
export function RefundRow({ order, list, onPress }: RefundRowProps) {
  const { badge, color, icon } = REFUND_LISTS[list];
  const { isTablet } = useBreakpoint();
  // Dates are written in the zone this hook gives, not in whatever zone the device is set to.
  const zone = useZoneHere();
  const createdAt = withSoldAt(formatDateTime(order.createdAt, undefined, zone), order);
  const name = accountTitle(order);
  // The label stands in for the texts inside when a screen reader reads the button, so total and
  // date are not part of what it says.
  return (
    <Pressable
      role="button"
      aria-label={`${name}, ${badge}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <IconTile icon={icon} tint={color} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={[styles.strong, tabularNums]}>{formatCLP(order.total)}</Text>
        </View>
        {/* Side by side, a phone would cut them. */}
        <View style={isTablet ? styles.line : styles.column}>
          <View style={styles.line}>
            <Badge label={badge} color={color} />
          </View>
          <Text variant="caption" tone="muted">
            {isTablet ? `· ${createdAt}` : createdAt}
          </Text>
        </View>
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </Pressable>
  );
}

/**
 * The name and the text column take the free width, which keeps total and chevron at the right
 * edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  column: { alignItems: 'flex-start', gap: space.xs },
  name: { flex: 1, fontWeight: font.weight.bold },
  strong: { fontWeight: font.weight.bold },
});
