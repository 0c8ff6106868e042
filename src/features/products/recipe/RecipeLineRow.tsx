/*
 * Shows one ingredient as a box with its name, the quantity for one unit sold, an optional stock
 * badge and the actions. It decides nothing itself: the caller says what may be edited, and both
 * actions go back to it as callbacks.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';

type RecipeLineRowProps = {
  name: string;
  quantity: string;
  unit: string;
  /** What is lost in preparation; empty for nothing. */
  wastePercent: string;
  stockBadge?: { label: string; color: string };
  /**
   * False takes the buttons away altogether, while disabled keeps them in place, dimmed and
   * without effect.
   */
  editable: boolean;
  /**
   * Applies to both actions, so a line can't be opened for editing while a removal is running.
   */
  disabled: boolean;
  onEdit: () => void;
  onDelete: () => void;
};

export function RecipeLineRow({
  name,
  quantity,
  unit,
  wastePercent,
  stockBadge,
  editable,
  disabled,
  onEdit,
  onDelete,
}: RecipeLineRowProps) {
  const appColor = useAppColor();
  // An empty string stays empty here, so nothing is added to the caption. With "10" the caption
  // ends in " · merma 10%".
  const waste = wastePercent && ` · merma ${formatQuantity(wastePercent)}%`;
  return (
    <View style={styles.box}>
      <Text numberOfLines={2} style={styles.strong}>
        {name}
      </Text>
      <Text variant="caption" tone="muted">
        {`${withUnit(quantity, unit)} por unidad vendida${waste}`}
      </Text>
      {stockBadge ? (
        <Text variant="caption" style={[styles.strong, { color: stockBadge.color }]}>
          {stockBadge.label}
        </Text>
      ) : null}
      {editable ? (
        <View style={[styles.actions, disabled && styles.dimmed]}>
          <RowAction
            text="Editar"
            label={`Editar ${name}`}
            hint="Cambia la cantidad o la merma de este ingrediente."
            color={appColor}
            disabled={disabled}
            onPress={onEdit}
          />
          <RowAction
            text="Quitar"
            label={`Quitar ${name}`}
            hint="Quita este ingrediente de la receta después de confirmar."
            color={colors.danger}
            disabled={disabled}
            onPress={onDelete}
          />
        </View>
      ) : null}
    </View>
  );
}

type RowActionProps = {
  text: string;
  /**
   * Names the ingredient too, because a screen reader would otherwise read the same "Editar" and
   * "Quitar" on each row.
   */
  label: string;
  hint: string;
  color: string;
  disabled: boolean;
  onPress: () => void;
};

const RowAction = ({ text, label, hint, color, disabled, onPress }: RowActionProps) => (
  <Pressable
    role="button"
    aria-label={label}
    accessibilityHint={hint}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.action, pressed && styles.pressed]}
  >
    <Text variant="caption" style={[styles.strong, { color }]}>
      {text}
    </Text>
  </Pressable>
);

/**
 * The actions are at least 44 high to be easy to press, which leaves blank space around their
 * short text. The negative bottom margin takes back part of it, so the box doesn't look heavier at
 * its lower edge.
 */
const styles = StyleSheet.create({
  box: {
    gap: space.xs,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  strong: { fontWeight: font.weight.medium },
  actions: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: space.sm,
    marginBottom: -space.sm,
  },
  dimmed: { opacity: 0.5 },
  action: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.md,
    borderRadius: radius.sm,
  },
  pressed: { opacity: 0.6 },
});
