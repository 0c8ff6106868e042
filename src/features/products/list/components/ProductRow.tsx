/*
 * Draws one product as a row: photo, name and subtitle at the start, price and activity at the
 * end. A press opens the product's page.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { ListRow, ProductMonogram, Text, tabularNums } from '@/ui';
import { font } from '@/ui/tokens';
import { ActivityBadge } from '../../ActivityBadge';
import { openProduct } from '../openProduct';
import { productSubtitle } from '../productList';

/**
 * Memoized, so typing in the search redraws no row whose product is still the same object.
 */
export const ProductRow = memo(function ProductRow({ product }: { product: Product }) {
  // A missing price shows a dash, whereas 0 is formatted as an amount. As on the card, only an
  // explicit false makes the product inactive.
  const { id, name, imageUrl, defaultPrice, isActive } = product;
  return (
    <ListRow
      title={name}
      subtitle={productSubtitle(product)}
      leading={<ProductMonogram name={name} uri={imageUrl} size={52} />}
      trailing={
        <View style={styles.aside}>
          <Text style={[styles.price, tabularNums]}>
            {defaultPrice == null ? '—' : formatCLP(defaultPrice)}
          </Text>
          <ActivityBadge isActive={isActive !== false} />
        </View>
      }
      chevron={false}
      subtitleLines={1}
      onPress={() => openProduct(id)}
    />
  );
});

const styles = StyleSheet.create({
  aside: { alignItems: 'flex-end', gap: 2 },
  price: { fontWeight: font.weight.bold },
});
