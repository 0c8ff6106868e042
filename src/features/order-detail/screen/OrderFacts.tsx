/*
 * Sums up an order in one wrapping row: a status chip, the dining mode with its table, the time of
 * the sale and, for deliveries, the address. `OrderFacts` takes the chip's colour from the status
 * and its text from the review label where there is one. `DiningModeLabel` and `Destination`
 * decide for themselves whether they have something to show.
 */
import Bike from 'lucide-react-native/icons/bike';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Utensils from 'lucide-react-native/icons/utensils';
import { StyleSheet, View } from 'react-native';
import { formatShortDateTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { DINING_MODE_LABELS, type DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { withSoldAt } from '@/domain/orders/offlineMark';
import type { PosOrder } from '@/domain/orders/types';
import { useReviewLabel } from '@/domain/orders/useReviewLabel';
import { useTableCode } from '@/domain/room/tables/tableQueries';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, radius, space } from '@/ui/tokens';
import { orderStatusChip } from './orderStatusChip';

/**
 * The `Record` type makes the compiler ask for an icon as soon as `DiningMode` gains a member.
 */
const DINING_MODE_ICONS: Readonly<Record<DiningMode, Icon>> = {
  DINE_IN: Utensils,
  TAKEAWAY: ShoppingBag,
  DELIVERY: Bike,
};

/** How far the order is, where it is eaten or goes, and when it was made. */
export function OrderFacts({ order }: { order: PosOrder }) {
  // The tone still follows the status when a review label replaces the text. The chip's background
  // is the same colour with `1F` appended as its alpha, about 12 %, which works for colours
  // written as six hex digits.
  const { label, tone } = orderStatusChip(order.status);
  const reviewLabel = useReviewLabel(order);
  const zone = useZoneHere();
  return (
    <View style={styles.row}>
      <View style={[styles.chip, { backgroundColor: `${colors[tone]}1F` }]}>
        <Text variant="caption" style={[styles.strong, { color: colors[tone] }]}>
          {reviewLabel ?? label}
        </Text>
      </View>
      <DiningModeLabel order={order} />
      <Text variant="caption" tone="muted">
        {withSoldAt(formatShortDateTime(order.createdAt, zone), order)}
      </Text>
      {order.diningMode === 'DELIVERY' ? <Destination address={order.deliveryAddress} /> : null}
    </View>
  );
}

function DiningModeLabel({ order: { diningMode, tableId } }: { order: PosOrder }) {
  // Holds the table's id or something falsy, not a plain boolean. An order eaten in without a
  // table therefore shows the usual label of its mode and asks for no table code.
  const isAtTable = diningMode === 'DINE_IN' && tableId;
  const tableCode = useTableCode(isAtTable ? tableId : null);
  const Glyph = DINING_MODE_ICONS[diningMode];
  // At run time the server may send a mode without an icon here, and rendering undefined as a
  // component would throw. The check has to stay below `useTableCode`, since hooks must run on
  // every render.
  if (!Glyph) return null;
  return (
    <View style={styles.mode}>
      <Glyph size={16} color={colors.textMuted} />
      <Text variant="caption">{isAtTable ? 'Mesa asignada' : DINING_MODE_LABELS[diningMode]}</Text>
      {tableCode ? (
        <Text variant="caption" style={[styles.strong, styles.code]}>
          {tableCode}
        </Text>
      ) : null}
    </View>
  );
}

/** A meal that was charged at once has no address, and somebody has to ask the customer. */
function Destination({ address }: { address: PosOrder['deliveryAddress'] }) {
  // Undefined and null mean different things: without the field nothing is shown, while null or an
  // empty text brings up the warning.
  if (address === undefined) return null;
  if (address) return <Text variant="caption">{address}</Text>;
  return (
    <Text variant="caption" style={{ color: colors.warning }}>
      Sin dirección
    </Text>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.md },
  chip: { paddingHorizontal: 10, paddingVertical: space.xs, borderRadius: radius.pill },
  strong: { fontWeight: font.weight.bold },
  mode: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
  code: { flexShrink: 1 },
});
