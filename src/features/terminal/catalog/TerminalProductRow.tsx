import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { posBlock } from '@/domain/catalog/availability/posBlock';
import type { Product } from '@/domain/catalog/products/types';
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
import { isSoldOut } from './saleState';

/** Prices stand below each other, and what else there is to know of a product below its name. */
export const TerminalProductRow = memo(function TerminalProductRow(props: ProductViewProps) {
  const { product, availability, category } = props;
  const block = posBlock(product, availability);
  const caption = captionOf(product);
  // Tells whether a product that was marked as sold out could come back.
  const showsStock = !block || (availability?.remaining ?? 0) > 0;
  return (
    <ProductButton {...props} style={styles.row} barStyle={styles.bar} blockStyle={styles.block}>
      <Picture url={cldSquare(product.imageUrl, 240)} fallback={null} style={styles.photo} />
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text numberOfLines={3} style={[styles.name, isSoldOut(block) && styles.soldOut]}>
            {product.name}
          </Text>
          {product.requiresConfirmation ? <ConfirmBadge /> : null}
        </View>
        <View style={styles.details}>
          {category ? <CategoryPill category={category} /> : null}
          {showsStock ? <StockBadge availability={availability} /> : null}
          {caption ? (
            <Text tone="muted" style={styles.caption}>
              {caption}
            </Text>
          ) : null}
        </View>
      </View>
      <View style={[styles.side, block && styles.blockedSide]}>
        <ProductPrice product={product} />
        {block ? null : <AddAffordance product={product} />}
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
  block: { right: 6, bottom: 8 },
  // However high the row: names begin below each other, and a long one keeps its room.
  photo: { width: 80, alignSelf: 'stretch' },
  texts: { flex: 1, minWidth: 0, gap: 6, paddingVertical: space.md, paddingLeft: space.md },
  // A long name keeps the whole width, and what follows it goes below.
  heading: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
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
  // The room that the reason takes.
  blockedSide: { minWidth: 96, paddingBottom: 28 },
});
