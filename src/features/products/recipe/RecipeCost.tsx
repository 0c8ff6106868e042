/*
 * Shows the cost, the margin and the ingredients without a cost for one variant, folded under a
 * heading. The figures come from the breakdown query, and marginShown turns them into text and a
 * colour.
 */
import Calculator from 'lucide-react-native/icons/calculator';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { marginShown } from '@/domain/stock/recipes/marginShown';
import { useCostBreakdown } from '@/domain/stock/recipes/recipeQueries';
import { FormCollapsible, Skeleton, Text } from '@/ui';
import { font, space } from '@/ui/tokens';

/** What the server computes for one unit sold. */
export function RecipeCost({ variantId }: { variantId: string }) {
  const { data: cost, isLoading } = useCostBreakdown(variantId);
  // Keeps its place, or what can be opened below would move under a finger.
  if (isLoading) return <Skeleton height={44} />;
  // Without a breakdown, as after a failed first request, the section is left out and the rest of
  // the screen goes on.
  if (!cost) return null;
  const { amount, percent, color, withoutCost } = marginShown(cost);
  return (
    <FormCollapsible icon={Calculator} title="Costo y margen de la receta">
      <Figure label="Costo" value={formatCLP(cost.totalCost)} />
      <Figure label="Margen" value={`${amount} (${percent})`} color={color} />
      {withoutCost.length > 0 ? <Figure label="Sin costo" value={withoutCost.join(', ')} /> : null}
    </FormCollapsible>
  );
}

/**
 * Without a color the value keeps the normal text colour.
 */
const Figure = ({ label, value, color }: { label: string; value: string; color?: string }) => (
  <View style={styles.row}>
    <Text tone="muted">{label}</Text>
    <Text style={[styles.value, color !== undefined && { color }]}>{value}</Text>
  </View>
);

/**
 * The value may shrink and wrap, as a long list of ingredient names needs.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  value: { flexShrink: 1, textAlign: 'right', fontWeight: font.weight.bold },
});
