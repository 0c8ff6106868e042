/*
 * Draws one ingredient of the recipe: the quantity with its unit and waste, what it costs, and
 * badges for whatever needs attention. The figures come from the cost breakdown, while the badges
 * also draw on the inventory item, which may arrive later. The row can therefore be drawn before
 * the stock is known and gains its stock badge afterwards. Pressing it only calls onPress; the
 * parent finds the line to edit.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { STOCK_TONE, stockHealth } from '@/domain/stock/inventory/stockHealth';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { wastePercent } from '@/domain/stock/recipes/editor/recipeLineInput';
import { DELETED_LABEL, NO_COST_LABEL } from '@/domain/stock/recipes/recipeTexts';
import type { RecipeCostLine } from '@/domain/stock/recipes/types';
import { Badge, PressableScale, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type CostRowProps = {
  row: RecipeCostLine;
  ingredient: {
    /** Missing until the stock is read. */
    item?: InventoryItem;
    /**
     * Separate from item, because a missing item may just mean that the stock isn't read yet.
     */
    isDeleted: boolean;
  };
  onPress: () => void;
};

export function CostRow({ row, ingredient: { item, isDeleted }, onPress }: CostRowProps) {
  const { inventoryItemName: name, quantityRequired, unit, hasCost } = row;
  const cost = formatCLP(row.lineCost);
  // The row stores waste as a factor, while people type and read it as a percentage.
  const waste = wastePercent(row.wasteFactor);
  // Undefined until the item is known, so an unread stock gives no badge rather than a wrong one.
  const health = item && stockHealth(item);
  // Repeats the conditions of the three badges below, so that a row without badges doesn't carry
  // an empty, padded strip. A fourth badge has to be added here too, or it won't show on its own.
  const hasBadges = isDeleted || health?.badgeLabel || !hasCost;
  return (
    <PressableScale
      role="button"
      aria-label={`${name}, ${cost}`}
      accessibilityHint="Editá la cantidad o la merma, o quitá el ingrediente"
      onPress={onPress}
      style={styles.row}
    >
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.strong}>
          {name}
        </Text>
        <Text variant="caption" tone="muted">
          {withUnit(quantityRequired, unit)}
          {waste && ` · merma ${formatQuantity(waste)}%`}
        </Text>
        {hasBadges ? (
          <View style={styles.badges}>
            {isDeleted ? <Badge label={DELETED_LABEL} color={colors.danger} /> : null}
            {health?.badgeLabel ? (
              <Badge label={health.badgeLabel} color={STOCK_TONE[health.level]} />
            ) : null}
            {hasCost ? null : <Badge label={NO_COST_LABEL} color={colors.warning} />}
          </View>
        ) : null}
      </View>
      <Text style={[styles.strong, tabularNums]}>{cost}</Text>
      <ChevronRight size={18} color={colors.textFaint} />
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingVertical: space.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.medium },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs, paddingTop: 2 },
});
