/*
 * Draws one recipe as a pressable row with its monogram, name and ingredient count, and a bin when
 * the caller passes onDelete. The bin is a sibling of the pressable part and not inside it, so the
 * two are separate targets for touch and for screen readers.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Trash2 from 'lucide-react-native/icons/trash-2';
import { StyleSheet, View } from 'react-native';
import { PressableScale, ProductMonogram, RemoveButton, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { ingredientCount } from '../ingredientCount';
import type { ProductionRecipe } from '../types';

type RecipeRowProps = {
  recipe: ProductionRecipe;
  /**
   * Blocks the bin alone; the recipe can still be picked meanwhile.
   */
  isBusy: boolean;
  onPick: () => void;
  /** Missing for people who may not delete it. */
  onDelete?: () => void;
};

export function RecipeRow({ recipe, isBusy, onPick, onDelete }: RecipeRowProps) {
  const { name } = recipe;
  const count = ingredientCount(recipe);
  // The chevron ends the row in both cases. Without a bin it belongs to the pressable part; with
  // one it has to follow the bin, outside that part, where it is hidden from screen readers and
  // does not react to a press.
  return (
    <View style={styles.row}>
      <PressableScale
        role="button"
        aria-label={`${name}, ${count}`}
        onPress={onPick}
        style={styles.recipe}
      >
        <ProductMonogram name={name} size={44} />
        <View style={styles.texts}>
          <Text numberOfLines={3} style={styles.name}>
            {name}
          </Text>
          <Text variant="caption" tone="muted">
            {count}
          </Text>
        </View>
        {onDelete ? null : <ChevronRight size={18} color={colors.textFaint} />}
      </PressableScale>
      {onDelete ? (
        <>
          <RemoveButton
            icon={Trash2}
            label={`Eliminar ${name}`}
            disabled={isBusy}
            onPress={onDelete}
          />
          <ChevronRight aria-hidden size={18} color={colors.textFaint} />
        </>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  recipe: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
});
