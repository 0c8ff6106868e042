/*
 * Draws a product as a card with its picture on top, then name, marks, category, stock, and a foot
 * with the price. The result of posBlock strikes the name through when the product is sold out,
 * and takes away the stock badge and the add sign whenever there is a block. Apart from that, the
 * photo's address chooses between a layout that starts at the left and a centred one.
 * ProductButton wraps it all and gets every prop passed on.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { posBlock } from '@/domain/catalog/availability/posBlock';
import { Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';
import { AddAffordance } from './AddAffordance';
import { CategoryPill } from './CategoryPill';
import { ConfirmBadge } from './ConfirmBadge';
import { ProductButton, type ProductViewProps } from './ProductButton';
import { ProductPrice } from './ProductPrice';
import { StockBadge } from './StockBadge';
import { isSoldOut } from './saleState';

/** Fills its cell, so that the cards of a line are as high as the highest. */
export const TerminalProductCard = memo(function TerminalProductCard(props: ProductViewProps) {
  const { product, availability, category } = props;
  // 'online-only' is a block as well, but isSoldOut is false for it: the name stays unstruck while
  // badge and add sign go.
  const block = posBlock(product, availability);
  // The layout looks at this address alone, so a photo that fails to load still leaves the card in
  // its left-hand form.
  const photoUrl = cldSquare(product.imageUrl, 320);
  return (
    <ProductButton {...props} style={styles.card} barStyle={styles.bar} blockStyle={styles.block}>
      <Picture url={photoUrl} fallback={null} style={styles.photo} />
      <View style={[styles.content, !photoUrl && styles.centered]}>
        <View style={[styles.heading, !photoUrl && styles.centeredHeading]}>
          <Text
            numberOfLines={4}
            style={[
              styles.name,
              !photoUrl && styles.centeredName,
              isSoldOut(block) && styles.soldOut,
            ]}
          >
            {product.name}
          </Text>
          {product.requiresConfirmation ? <ConfirmBadge /> : null}
        </View>
        {category ? <CategoryPill category={category} /> : null}
        {block ? null : <StockBadge availability={availability} />}
        <View style={[styles.foot, photoUrl && styles.footBelowPhoto]}>
          <ProductPrice product={product} />
          {block ? null : <AddAffordance product={product} />}
        </View>
      </View>
    </ProductButton>
  );
});

/**
 * In a card stretched to the height of its line, flexGrow on content and the auto margin of
 * footBelowPhoto push the foot to the bottom edge. Without a photo that margin is left out, and
 * the content stays together in the middle.
 */
const styles = StyleSheet.create({
  card: { minHeight: 224 },
  bar: { left: 18, right: 18, bottom: 0, height: 3 },
  block: { top: space.md, right: space.md },
  photo: { width: '100%', aspectRatio: 1 },
  content: {
    flexGrow: 1,
    alignItems: 'flex-start',
    gap: space.sm,
    padding: space.md,
    paddingBottom: space.lg,
  },
  centered: { justifyContent: 'center', alignItems: 'center' },
  // A long name keeps the whole width, and what follows it goes below.
  heading: {
    maxWidth: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 6,
  },
  centeredHeading: { justifyContent: 'center' },
  name: { flexShrink: 1, lineHeight: 21, fontWeight: font.weight.medium },
  centeredName: { textAlign: 'center' },
  soldOut: { textDecorationLine: 'line-through' },
  foot: { alignItems: 'center', gap: 4 },
  footBelowPhoto: {
    width: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    marginTop: 'auto',
  },
});
