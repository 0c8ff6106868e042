/*
 * Draws up to two remarks about a whole order: a muted line that names the dishes on no kitchen
 * screen, and a box with the order's note. An empty list or an empty note draws nothing. The
 * dishes come from useUnseenDishes, which reads screens and products itself, so that line may
 * appear later than the rest.
 */
import { StyleSheet, View } from 'react-native';
import { LongNote } from '@/domain/orders/LongNote';
import type { PosOrder } from '@/domain/orders/types';
import { Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { useUnseenDishes } from './useUnseenDishes';

/** What concerns the whole order: the dishes that no cook hears of, and the order's own note. */
export function OrderRemarks({ order }: { order: PosOrder }) {
  const unseen = useUnseenDishes(order);
  return (
    <>
      {unseen.length > 0 ? (
        <Text variant="caption" tone="muted">
          {`En ninguna pantalla de cocina: ${unseen.join(', ')}`}
        </Text>
      ) : null}
      {order.notes ? (
        <View style={styles.note}>
          <Text variant="caption" tone="muted" style={styles.strong}>
            Nota de la orden
          </Text>
          <LongNote note={order.notes} />
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  note: {
    gap: space.xs,
    marginTop: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  strong: { fontWeight: font.weight.bold },
});
