/*
 * Shows one order as a tile: its number above, the minutes since order.since below, coloured by
 * tone. The number's size depends on window and tone, the age's on the window alone. Number, state
 * and age are joined in one label, so the tile is read out as a single item.
 */
import { StyleSheet, View } from 'react-native';
import type { KdsPickupTicket } from '@/domain/kitchen/screens/types';
import { useElapsedMinutes } from '@/domain/live/clock/useElapsedMinutes';
import { Text, tabularNums } from '@/ui';
import { font, withAlpha } from '@/ui/tokens';
import { TONE_COLOR, type Tone } from '../tone';
import { typeOf, useTypeSizes } from '../useTypeSizes';
import { tileStyles } from './tileStyles';

/**
 * Goes into the spoken label only; on the screen the colour tells the two apart.
 */
const STATE: Record<Tone, string> = { ready: 'lista para retirar', preparing: 'en preparación' };

type OrderTileProps = { order: KdsPickupTicket; tone: Tone; width: number };

export function OrderTile({ order, tone, width }: OrderTileProps) {
  const sizes = useTypeSizes();
  const minutes = useElapsedMinutes(order.since);
  // Zero minutes read "recién" instead of "hace 0 min"; 12 give "hace 12 min".
  const age = minutes === 0 ? 'recién' : `hace ${minutes} min`;
  const color = TONE_COLOR[tone];
  return (
    <View
      accessible
      role="listitem"
      aria-label={`Orden ${order.orderNumber ?? 'sin número'} ${STATE[tone]}, ${age}`}
      style={[tileStyles.tile, { minWidth: width }, tone === 'ready' ? ready : preparing]}
    >
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1}
        style={[styles.number, typeOf(sizes[tone]), { color }]}
      >
        {order.orderNumber ?? '—'}
      </Text>
      <Text numberOfLines={1} maxFontSizeMultiplier={1} style={[styles.age, typeOf(sizes.age)]}>
        {age}
      </Text>
    </View>
  );
}

/**
 * A border of 2 is what fitTiles reckons into a tile's edges, 2 * (8 + 2) = 20; a thicker one
 * would outgrow the room planned for it.
 */
const ready = {
  borderWidth: 2,
  borderColor: withAlpha(TONE_COLOR.ready, 0.55),
  backgroundColor: withAlpha(TONE_COLOR.ready, 0.14),
};

const preparing = {
  borderWidth: 1,
  borderColor: withAlpha(TONE_COLOR.preparing, 0.4),
  backgroundColor: withAlpha(TONE_COLOR.preparing, 0.1),
};

const styles = StyleSheet.create({
  number: { ...tabularNums, fontWeight: font.weight.black },
  age: { ...tabularNums, fontWeight: font.weight.medium },
});
