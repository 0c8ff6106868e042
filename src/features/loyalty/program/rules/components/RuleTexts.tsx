/*
 * Shows one rule in the list: a badge for its type, the name of its target and a caption with
 * scope, shortened ids and multiplier. The name is looked up by id, while the caption needs only
 * the rule itself and so is there from the start.
 */
import { StyleSheet, View } from 'react-native';
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { useProduct } from '@/domain/catalog/products/productQueries';
import type { LoyaltyRule } from '@/domain/guests/loyalty/types';
import { Badge, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

export function RuleTexts({ rule }: { rule: LoyaltyRule }) {
  const target = useTargetName(rule);
  return (
    <>
      <View style={styles.heading}>
        {rule.ruleType === 'EXCLUSION' ? (
          <Badge label="Exclusión" color={colors.warning} />
        ) : (
          <Badge label="Multiplicador" color={colors.accent} />
        )}
        <Text numberOfLines={1} style={styles.target}>
          {target}
        </Text>
      </View>
      <Text variant="caption" tone="muted" numberOfLines={1}>
        {ruleCaption(rule)}
      </Text>
    </>
  );
}

/** Empty as long as it isn't known. */
function useTargetName({ productId, categoryId }: LoyaltyRule) {
  const { data: product } = useProduct(productId);
  const { data: categories } = useAllCategories();
  // A product's name goes before a category's. A rule without either id gets an empty name.
  return product?.name ?? categories?.find(({ id }) => id === categoryId)?.name ?? '';
}

function ruleCaption({ scope, productId, categoryId, multiplier }: LoyaltyRule) {
  // A missing id or a multiplier that is missing or 0 is falsy here and filtered out. CATEGORY
  // with the id "abcdefghij" and "2.00" reads "CATEGORY · cat abcdefgh · ×2".
  const parts = [
    scope,
    productId && `prod ${productId.slice(0, 8)}`,
    categoryId && `cat ${categoryId.slice(0, 8)}`,
    Number(multiplier) && `×${Number(multiplier)}`,
  ];
  return parts.filter(Boolean).join(' · ');
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  target: { flex: 1, fontWeight: font.weight.medium },
});
