/*
 * Draws one product as a card with its price and activity, and opens its page on a press.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Product } from '@/domain/catalog/products/types';
import { ProductCardShell, ProductPriceTag } from '@/ui';
import { space } from '@/ui/tokens';
import { ActivityBadge } from '../../ActivityBadge';
import { openProduct } from '../openProduct';

/**
 * Memoized by the product's reference: a card is drawn again when it gets another object, so a
 * product changed in place would keep its old look.
 */
export const ProductCard = memo(function ProductCard({ product }: { product: Product }) {
  // The badge gets false only for an explicit false, so a product without isActive is shown as
  // active.
  const { id, name, imageUrl, productType, defaultPrice, isActive } = product;
  return (
    <ProductCardShell
      name={name}
      imageUrl={imageUrl}
      price={
        // On a narrow card the badge goes to a line of its own.
        <View style={styles.line}>
          <ProductPriceTag productType={productType} defaultPrice={defaultPrice} />
          <ActivityBadge isActive={isActive !== false} />
        </View>
      }
      onPress={() => openProduct(id)}
    />
  );
});

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.xs,
  },
});
