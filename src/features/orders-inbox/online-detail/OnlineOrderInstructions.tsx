import { StyleSheet, View } from 'react-native';
import { LongNote } from '@/domain/orders/LongNote';
import type { OnlineOrderItem } from '@/domain/orders/online/types';
import { Text } from '@/ui';
import { colors, space } from '@/ui/tokens';

type OnlineOrderInstructionsProps = {
  notes?: string | null;
  options?: OnlineOrderItem['options'];
  /** They are about the whole order. */
  orderLevel?: boolean;
};

/** How something is wanted: what was chosen, and then what was written. */
export function OnlineOrderInstructions({
  notes,
  options = [],
  orderLevel = false,
}: OnlineOrderInstructionsProps) {
  if (!notes && options.length === 0) return null;
  return (
    <View style={styles.lines}>
      {options.map(({ id, quantity, optionNameSnapshot }) => (
        <Text key={id} variant="caption" tone="accent">
          {quantity > 1 ? `${quantity}× ${optionNameSnapshot}` : optionNameSnapshot}
        </Text>
      ))}
      {notes ? (
        <LongNote
          label={orderLevel ? 'Indicaciones del pedido: ' : 'Indicación: '}
          note={notes}
          // The dishes stand below.
          short={120}
          variant="caption"
          style={styles.note}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.xs },
  note: { color: colors.warning },
});
