/*
 * Shows a product's price and, if it is sold by weight and has a measure unit, that unit after it:
 * 'kg' gives '/ kg'. A product sold by weight without a unit shows the price alone. The two align
 * on their baselines, as the unit has its own small type.
 */
import { StyleSheet, View } from 'react-native';
import type { Product } from '@/domain/catalog/products/types';
import { ProductPriceTag, Text } from '@/ui';

/** With variants each has its own: the product shows none. */
export function ProductPrice({ product }: { product: Product }) {
  if (product.productType === 'VARIANTED') return null;
  return (
    <View style={styles.line}>
      <ProductPriceTag productType={product.productType} defaultPrice={product.defaultPrice} />
      {product.sellBy === 'WEIGHT' && product.measureUnit ? (
        <Text tone="muted" style={styles.unit}>
          {`/ ${product.measureUnit}`}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 4 },
  unit: { fontSize: 12 },
});
