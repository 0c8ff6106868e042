/*
 * Sums up the orders of a station in one line: how many there are, how many are close to the alert
 * age and how many are past it. The total comes straight from the list, while the other two come
 * from useBoardUrgency and change as time passes, even if the orders stay the same. The words for
 * a kitchen that is up to date appear only if both are zero and the list is current.
 */
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import type { KitchenTicket } from './isOrderGroupReady';
import { useBoardUrgency } from './useBoardUrgency';

type BoardSummaryProps = {
  orders: readonly KitchenTicket[];
  /**
   * Unchecked on purpose of the type: it may hold whatever the settings contain, and an unusable
   * value counts as 10 minutes.
   */
  alertAfter: unknown;
  /** New ones may be missing. */
  isOutdated?: boolean;
};

/** How the station stands, in one line above its tickets. */
export function BoardSummary({ orders, alertAfter, isOutdated = false }: BoardSummaryProps) {
  const { warning, late } = useBoardUrgency(orders, alertAfter);
  // Includes orders whose lines are all ready, which the two urgency counts leave out. The numbers
  // therefore need not add up.
  const total = orders.length;
  // Read out as a single element with the label below. An outdated list must not claim "Al día",
  // since a late order might be missing from it; a current but empty one does.
  return (
    <View
      accessible
      accessibilityRole="summary"
      aria-label={`${total} comandas activas, ${late} atrasadas`}
      style={styles.line}
    >
      <Text>
        <Text style={styles.count}>{total}</Text>
        {total === 1 ? ' comanda' : ' comandas'}
      </Text>
      {warning > 0 ? <Pill count={warning} label="por vencer" color={colors.warning} /> : null}
      {late > 0 ? <Pill count={late} label="atrasadas" color={colors.danger} /> : null}
      {warning + late === 0 && !isOutdated ? (
        <Text tone="success" style={styles.strong}>
          Al día
        </Text>
      ) : null}
    </View>
  );
}

/**
 * One colour serves both: full for the text and at 14 % for the background.
 */
function Pill({ count, label, color }: { count: number; label: string; color: string }) {
  return (
    <View style={[styles.pill, { backgroundColor: withAlpha(color, 0.14) }]}>
      <Text variant="caption" style={{ color }}>
        <Text variant="caption" style={[styles.count, { color }]}>
          {count}
        </Text>
        {` ${label}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  count: { ...tabularNums, fontWeight: font.weight.bold },
  strong: { fontWeight: font.weight.bold },
  pill: { paddingHorizontal: space.md, paddingVertical: 3, borderRadius: radius.pill },
});
