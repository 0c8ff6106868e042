/*
 * Shows what a product costs and the unit it is sold by. A product without a price gets a hint to
 * configure its presentations or components instead, but its unit is still shown.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { DetailRow, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';

/**
 * Only null or undefined counts as having no price, so a price of 0 is formatted like the others.
 */
export function ProductPrice({ product }: { product: Product }) {
  const { defaultPrice, productType, sellBy, measureUnit } = product;
  // A product sold by weight with the measure "kg" reads "Por kg", and "Por medida" without one.
  // Other values of sellBy read "Por unidad".
  const saleUnit = sellBy === 'WEIGHT' ? `Por ${measureUnit ?? 'medida'}` : 'Por unidad';
  return (
    <View>
      {defaultPrice == null ? (
        <Text variant="caption" tone="muted">
          Configurá sus presentaciones o componentes para definir el precio.
        </Text>
      ) : (
        <View accessible style={styles.price}>
          <Text tone="muted">
            {productType === 'VARIANTED' ? 'Precio desde' : 'Precio de venta'}
          </Text>
          <Text variant="title" style={[styles.amount, tabularNums]}>
            {formatCLP(defaultPrice)}
          </Text>
        </View>
      )}
      <DetailRow label="Unidad de venta" value={saleUnit} />
    </View>
  );
}

const styles = StyleSheet.create({
  price: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
  },
  amount: { fontWeight: font.weight.bold },
});
