/*
 * Renders one group of orders: a heading with their total, a tile for each up to the limit, and a
 * last tile that counts the rest. Without orders it renders nothing, heading included. Width and
 * limit are worked out beforehand by fitTiles; here the list is only cut and wrapped into rows.
 */
import { StyleSheet, View } from 'react-native';
import type { KdsPickupTicket } from '@/domain/kitchen/screens/types';
import { Text, tabularNums } from '@/ui';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import { TILE_GAP } from '../fitTiles';
import { TONE_COLOR, type Tone } from '../tone';
import { typeOf, useTypeSizes } from '../useTypeSizes';
import { MoreTile } from './MoreTile';
import { OrderTile } from './OrderTile';

type SectionProps = {
  title: string;
  orders: readonly KdsPickupTicket[];
  tone: Tone;
  /** How many orders get a tile; all by default. */
  limit?: number;
  /**
   * A minimum, shared by the order tiles and the one for the rest.
   */
  tileWidth: number;
};

export function Section({ title, orders, tone, limit = orders.length, tileWidth }: SectionProps) {
  const { heading } = useTypeSizes();
  const color = TONE_COLOR[tone];
  // With 15 orders and a limit of 5, five get tiles and the last one says +10, while the heading
  // still counts 15. A limit above the length makes this negative, and no extra tile is drawn.
  const rest = orders.length - limit;
  // Has to stay below useTypeSizes, since hooks must run on each render, with orders or without.
  if (orders.length === 0) return null;
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <View style={[styles.bar, { backgroundColor: color }]} />
        <Text
          role="heading"
          maxFontSizeMultiplier={1}
          style={[styles.title, typeOf(heading), { color }]}
        >
          {title}
        </Text>
        <View style={[styles.count, { backgroundColor: withAlpha(color, 0.15) }]}>
          <Text
            maxFontSizeMultiplier={1}
            style={[styles.countText, typeOf(heading * 0.85), { color }]}
          >
            {orders.length}
          </Text>
        </View>
      </View>
      <View role="list" style={styles.tiles}>
        {orders.slice(0, limit).map((order) => (
          <OrderTile
            key={`${order.orderNumber ?? 'x'} ${order.since}`}
            order={order}
            tone={tone}
            width={tileWidth}
          />
        ))}
        {rest > 0 ? <MoreTile count={rest} width={tileWidth} /> : null}
      </View>
    </View>
  );
}

/**
 * The tiles' gap must be TILE_GAP, because fitTiles counts a row with it: a width of 1248 holds
 * (1248 + 12) / (198 + 12) = 6 tiles of 198.
 */
const styles = StyleSheet.create({
  section: { gap: space.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  bar: { width: 4, height: 18, borderRadius: 2 },
  title: {
    flexShrink: 1,
    fontWeight: font.weight.bold,
    textTransform: 'uppercase',
    letterSpacing: 2,
  },
  count: {
    minWidth: 26,
    alignItems: 'center',
    paddingHorizontal: space.sm,
    borderRadius: radius.pill,
  },
  countText: { ...tabularNums, fontWeight: font.weight.bold },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: TILE_GAP },
});
