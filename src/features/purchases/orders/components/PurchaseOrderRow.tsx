/*
 * Draws one purchase order as a row of the list, which opens the order's page by its id when
 * pressed. The status yields a label and a tone, and that tone colours both the icon and the
 * badge.
 */
import { router } from 'expo-router';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { formatOrderDate } from '@/domain/stock/purchases/orderTexts';
import { poStatusLabel, poStatusTone } from '@/domain/stock/purchases/purchaseOrderStatus';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';
import { Badge, IconRow, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

/**
 * With memo the row is skipped while it gets the same order object, so a changed order has to
 * arrive as a new object to be drawn again.
 */
export const PurchaseOrderRow = memo(function PurchaseOrderRow({
  order: { id, poNumber, status, supplierName, orderDate, totalAmount },
}: {
  order: PurchaseOrder;
}) {
  const tone = poStatusTone(status);
  // The 'default' tone is not looked up in colors: the icon takes the faint text colour instead,
  // and the badge below is given no colour.
  const color = tone === 'default' ? colors.textFaint : colors[tone];
  // Total and label are each used twice, on screen and in the accessibility label, which leaves
  // out supplier and date.
  const total = formatCLP(totalAmount);
  const label = poStatusLabel(status);
  return (
    <IconRow
      icon={ShoppingBag}
      tone={color}
      title={poNumber}
      amount={<Text style={[styles.total, tabularNums]}>{total}</Text>}
      subtitle={
        <View style={styles.facts}>
          <View style={styles.origin}>
            <Text variant="caption" tone="muted" numberOfLines={1}>
              {`${supplierName ?? 'Sin proveedor'} ·`}
            </Text>
            {/* A text of its own: the line may break before a date, but not within it. */}
            <Text variant="caption" tone="muted">
              {formatOrderDate(orderDate)}
            </Text>
          </View>
          <Badge label={label} color={tone === 'default' ? undefined : color} />
        </View>
      }
      accessibilityLabel={`Orden ${poNumber}, ${label}, ${total}`}
      onPress={() => router.push({ pathname: '/inventory/purchase-orders/[id]', params: { id } })}
    />
  );
});

/**
 * The origin part takes the width that the badge leaves and may wrap, so a long supplier name
 * moves the date to the next line.
 */
const styles = StyleSheet.create({
  total: { fontWeight: font.weight.bold },
  facts: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  // Browsers drop a space at the end of a text that is one line long.
  origin: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xs },
});
