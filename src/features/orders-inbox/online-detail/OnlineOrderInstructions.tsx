/*
 * Draws the chosen options of a dish, one line each, and then the written note, for a dish or for
 * a whole order. The callers pass whatever they have, and nothing at all is drawn when both are
 * missing.
 */
import { StyleSheet, View } from 'react-native';
import { LongNote } from '@/domain/orders/LongNote';
import type { OnlineOrderItem } from '@/domain/orders/online/types';
import { optionName } from '@/domain/orders/optionNames';
import { Text } from '@/ui';
import { colors, space } from '@/ui/tokens';

type OnlineOrderInstructionsProps = {
  /**
   * Null, undefined and an empty text all count as no note.
   */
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
  // Returning null also spares the parent the gap that an empty box would take up. A quantity is
  // written only above one: two of an option read "2× " and its name, a single one just the name.
  if (!notes && options.length === 0) return null;
  return (
    <View style={styles.lines}>
      {options.map((option) => (
        <Text key={option.id} variant="caption" tone="accent">
          {`${option.quantity > 1 ? `${option.quantity}× ` : ''}${optionName(option)}`}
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
