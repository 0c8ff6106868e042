import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Product } from '@/domain/products/types';
import { Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';
import { AddAffordance } from './AddAffordance';
import { CategoryPill } from './CategoryPill';
import { ConfirmBadge } from './ConfirmBadge';
import { ProductButton, type ProductViewProps } from './ProductButton';
import { ProductPrice } from './ProductPrice';
import { StockBadge } from './StockBadge';
import { blockText, isSoldOut, posBlock } from './saleState';

/** Prices stand below each other, and what else there is to know of a product below its name. */
export const TerminalProductRow = memo(function TerminalProductRow(props: ProductViewProps) {
  const { product, availability, category } = props;
  const block = posBlock(product, availability);
  const caption = captionOf(product);
  return (
    <ProductButton {...props} style={styles.row} barStyle={styles.bar}>
      <Picture url={cldSquare(product.imageUrl, 240)} fallback={null} style={styles.photo} />
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text style={[styles.name, isSoldOut(block) && styles.soldOut]}>{product.name}</Text>
          {product.requiresConfirmation ? <ConfirmBadge /> : null}
        </View>
        <View style={styles.details}>
          {category ? <CategoryPill category={category} /> : null}
          {block ? null : <StockBadge availability={availability} />}
          {caption ? (
            <Text tone="muted" style={styles.caption}>
              {caption}
            </Text>
          ) : null}
        </View>
      </View>
      <View style={styles.side}>
        <ProductPrice product={product} />
        {block ? (
          <Text tone={isSoldOut(block) ? 'danger' : 'muted'} style={styles.caption}>
            {blockText(block)}
          </Text>
        ) : (
          <AddAffordance product={product} />
        )}
      </View>
    </ProductButton>
  );
});

function captionOf({ productType, hasModifiers }: Product) {
  if (productType === 'BUNDLE') return 'Combo';
  return hasModifiers && productType !== 'VARIANTED' ? 'Personalizable' : null;
}

const styles = StyleSheet.create({
  row: { minHeight: 80, flexDirection: 'row', alignItems: 'center' },
  bar: { left: 0, top: 18, bottom: 18, width: 3 },
  photo: { width: 80, alignSelf: 'stretch' },
  texts: { flex: 1, minWidth: 0, gap: 6, paddingVertical: space.md, paddingLeft: space.md },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, lineHeight: 20, fontWeight: font.weight.medium },
  soldOut: { color: colors.textMuted, textDecorationLine: 'line-through' },
  details: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 8,
    rowGap: 4,
  },
  caption: { fontSize: 12 },
  side: {
    maxWidth: 132,
    alignItems: 'flex-end',
    gap: 4,
    paddingVertical: space.md,
    paddingLeft: space.sm,
    paddingRight: space.md,
  },
});
