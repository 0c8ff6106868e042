/*
 * Shows how much of an item is in stock and how that stands against its reorder point. The
 * judgement comes from stockHealth in one call, and the badge, the number and the bar all draw on
 * its result, so they can't disagree.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity, unitAfter, withUnit } from '@/core/text/quantity';
import { StockBar } from '@/domain/stock/inventory/StockBar';
import { STOCK_TONE, stockHealth } from '@/domain/stock/inventory/stockHealth';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Badge, Card, ProductMonogram, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';

export function StockHeroCard({ item }: { item: InventoryItem }) {
  const { name, sku, unit, quantityOnHand, reorderPoint } = item;
  const { level, badgeLabel, barRatio } = stockHealth(item);
  const tone = STOCK_TONE[level];
  // The number takes the tone's color only when the level is not 'ok'. The bar is tested against
  // null, not for truth, because a ratio of 0 is a real one and must still show an empty bar. Its
  // caption goes with it, as the notice means nothing without a reorder point to compare with.
  return (
    <Card style={styles.card}>
      <View style={styles.line}>
        <ProductMonogram name={name} size={56} />
        <View style={styles.texts}>
          <Text style={styles.name}>{name}</Text>
          <Text variant="caption" tone="muted">
            {sku ? `${sku} · ${unit}` : unit}
          </Text>
        </View>
        {badgeLabel ? <Badge label={badgeLabel} color={tone} /> : null}
      </View>
      <Text style={[styles.stock, tabularNums, level !== 'ok' && { color: tone }]}>
        {formatQuantity(quantityOnHand)}
        <Text tone="muted">{` ${unitAfter(quantityOnHand, unit)} en stock`}</Text>
      </Text>
      {barRatio === null ? null : (
        <View style={styles.level}>
          <StockBar ratio={barRatio} color={tone} height={6} />
          <Text variant="caption" tone="muted">
            {`Se avisa al llegar a ${withUnit(reorderPoint ?? 0, unit)}`}
          </Text>
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
  stock: { fontSize: 30, lineHeight: 38, fontWeight: font.weight.black },
  level: { gap: space.sm },
});
