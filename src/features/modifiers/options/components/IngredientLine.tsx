/*
 * Shows one ingredient of an option's recipe with its quantity, and a remove button that asks
 * before anything is removed. The two optional props work independently: without item the texts
 * fall back to general words, without onRemove the button is gone.
 */
import { StyleSheet, View } from 'react-native';
import { withUnit } from '@/core/text/quantity';
import type { ModifierOptionRecipe } from '@/domain/catalog/modifiers/types';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { confirmDestructive, RemoveButton, Text, tabularNums } from '@/ui';
import { space } from '@/ui/tokens';

type IngredientLineProps = {
  line: ModifierOptionRecipe;
  /** Missing for people who may not see the stock. */
  item?: InventoryItem;
  /** Missing for people who may not change the recipe. */
  onRemove?: () => void;
  disabled: boolean;
};

/**
 * The quantity is shown with the item's unit and isn't converted, so it has to be stored in that
 * unit, as useAddIngredient does.
 */
export const IngredientLine = ({ line, item, onRemove, disabled }: IngredientLineProps) => (
  <View style={styles.line}>
    <Text style={[styles.text, tabularNums]}>
      {`${item?.name ?? 'Insumo'} · ${withUnit(line.quantityRequired, item?.unit ?? '')}`}
    </Text>
    {onRemove ? (
      <RemoveButton
        label={`Quitar ${item?.name ?? 'insumo'} de la receta`}
        disabled={disabled}
        onPress={() => confirmRemoving(item?.name ?? 'Este insumo', onRemove)}
      />
    ) : null}
  </View>
);

/**
 * Pressing the button only opens the question; onConfirm is handed on to it and isn't called here.
 */
const confirmRemoving = (name: string, onConfirm: () => void) =>
  confirmDestructive({
    title: 'Quitar insumo',
    message: `${name} deja de descontarse del inventario cada vez que se vende este extra.`,
    confirmLabel: 'Quitar',
    onConfirm,
  });

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 44 },
  text: { flex: 1 },
});
