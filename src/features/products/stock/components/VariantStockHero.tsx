/*
 * Draws a card with the quantity on hand, a badge if there is one, and a bar with the reorder
 * point below it. Level, badge and bar length come from stockHealth; the level picks one tone for
 * the card, the badge, the bar and, unless the level is 'ok', the quantity.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity, unitAfter, withUnit } from '@/core/text/quantity';
import { STOCK_TONE, stockHealth } from '@/domain/stock/inventory/stockHealth';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Badge, Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

/**
 * The least share of the track that the bar fills, so that an empty stock still shows a sliver: a
 * barRatio of 0 gives a width of 4%, one of 0.5 gives 50%.
 */
const LEAST_BAR = 0.04;

/** How much there is of an item, against the point at which somebody is told to buy more. */
export function VariantStockHero({ item, unit }: { item: InventoryItem; unit: string }) {
  // A null barRatio leaves out the bar together with the line about the reorder point.
  const { level, badgeLabel, barRatio } = stockHealth(item);
  const tone = STOCK_TONE[level];
  return (
    <View style={[styles.card, { backgroundColor: withAlpha(tone, 0.1) }]}>
      <View style={styles.heading}>
        <Text variant="caption" tone="muted">
          Stock actual
        </Text>
        {badgeLabel ? <Badge label={badgeLabel} color={tone} /> : null}
      </View>
      <View style={styles.amount}>
        <Text
          style={[styles.quantity, tabularNums, { color: level === 'ok' ? colors.text : tone }]}
        >
          {formatQuantity(item.quantityOnHand)}
        </Text>
        <Text
          tone="muted"
          style={styles.unit}
        >{`${unitAfter(item.quantityOnHand, unit)} en stock`}</Text>
      </View>
      {barRatio === null ? null : (
        <>
          <View style={styles.track}>
            <View
              style={[
                styles.bar,
                { width: `${Math.max(LEAST_BAR, barRatio) * 100}%`, backgroundColor: tone },
              ]}
            />
          </View>
          <Text variant="caption" tone="muted">
            {`Se avisa al llegar a ${withUnit(item.reorderPoint ?? 0, unit)}`}
          </Text>
        </>
      )}
    </View>
  );
}

/**
 * The track hides its overflow, so a bar wider than 100% would be cut at its end.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm, padding: space.lg, borderRadius: radius.lg },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  amount: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.sm },
  quantity: { fontSize: font.size.xxl, fontWeight: font.weight.bold },
  unit: { flexShrink: 1 },
  track: { height: 6, borderRadius: 3, backgroundColor: colors.border, overflow: 'hidden' },
  bar: { height: '100%', borderRadius: 3 },
});
