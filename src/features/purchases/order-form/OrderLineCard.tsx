/*
 * Draws one line of a new purchase order, with its name, a button to remove it and fields for
 * quantity and unit cost. The line belongs to the parent: edits go up as partial changes and come
 * back as new props. The stock item only adds the name and a warning about the cost, so the card
 * still works without it.
 */
import Trash2 from 'lucide-react-native/icons/trash-2';
import { StyleSheet, View } from 'react-native';
import { costProblem } from '@/domain/stock/inventory/costProblem';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { costWarning } from '@/domain/stock/purchases/costWarning';
import { Card, MoneyTextField, QuantityField, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import type { OrderLine } from './orderLines';

type OrderLineCardProps = {
  line: OrderLine;
  /** Missing when the list of items is too long to be read whole. */
  item: InventoryItem | undefined;
  /** The order is being created as it is shown. */
  isBusy: boolean;
  /**
   * Gets just the field that was edited, as text; the owner merges it into the line.
   */
  onChange: (changes: Partial<OrderLine>) => void;
  onRemove: () => void;
};

export function OrderLineCard({ line, item, isBusy, onChange, onRemove }: OrderLineCardProps) {
  // Taken from the line and not from the item, because the quantity was typed for the line's unit,
  // and the item may have moved to another since. An empty unit shows as "un".
  const unit = line.unit || 'un';
  // Without the item there is nothing to compare the cost with, so no warning appears.
  const warning = item && costWarning(line.unitCost, item);
  return (
    <Card style={styles.card}>
      <View style={styles.heading}>
        <Text style={styles.name}>{item?.name ?? 'Ítem'}</Text>
        <Pressable
          role="button"
          aria-label="Quitar ítem"
          disabled={isBusy}
          onPress={onRemove}
          style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
        >
          <Trash2 size={18} color={colors.danger} />
        </Pressable>
      </View>
      <View style={styles.fields}>
        <View style={styles.field}>
          <QuantityField
            label={`Cantidad (${unit})`}
            placeholder="0"
            unit={unit}
            inParts
            editable={!isBusy}
            value={line.quantity}
            onChangeText={(quantity) => onChange({ quantity })}
          />
        </View>
        <View style={styles.field}>
          <MoneyTextField
            label="Costo unitario"
            placeholder="0"
            allowDecimals
            editable={!isBusy}
            value={line.unitCost}
            error={costProblem(line.unitCost)}
            onChangeText={(unitCost) => onChange({ unitCost })}
          />
        </View>
      </View>
      {warning ? (
        <Text variant="caption" style={styles.warning}>
          {warning}
        </Text>
      ) : null}
    </Card>
  );
}

/**
 * `minWidth: 0` lets both fields shrink to equal halves instead of being widened by their content.
 * The remove button keeps its 44 by 44 touch area, and the negative margin moves its icon closer
 * to the card's edge.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm, paddingTop: space.sm },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flex: 1, fontWeight: font.weight.bold },
  remove: {
    width: 44,
    height: 44,
    marginRight: -space.md,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  pressed: { opacity: 0.6 },
  fields: { flexDirection: 'row', gap: space.md },
  field: { flex: 1, minWidth: 0 },
  warning: { color: colors.warning },
});
