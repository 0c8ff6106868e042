/*
 * Draws one variant as a card: name, optional SKU and formatted price in a summary row, then a row
 * of buttons. It holds no state; what shows is decided by the variant and by which callbacks the
 * caller passes. An inactive variant gets a warning badge saying it is not offered when selling.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { Badge, Button, Card, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type VariantConfigCardProps = {
  variant: ProductVariant;
  /**
   * Leaving out a callback removes its button; leaving out both removes the whole action row, so
   * no empty gap stays under the summary.
   */
  onEdit?: () => void;
  onRecipe?: () => void;
};

export const VariantConfigCard = ({ variant, onEdit, onRecipe }: VariantConfigCardProps) => (
  <Card style={styles.card}>
    <View style={styles.summary}>
      <View style={styles.texts}>
        <Text style={styles.strong}>{variant.name}</Text>
        {variant.sku ? (
          <Text variant="caption" tone="muted">
            {`SKU ${variant.sku}`}
          </Text>
        ) : null}
        {variant.isActive ? null : (
          <View style={styles.badge}>
            <Badge label="No se ofrece al vender" color={colors.warning} />
          </View>
        )}
      </View>
      <Text style={[styles.strong, tabularNums]}>{formatCLP(variant.price)}</Text>
    </View>
    {onEdit || onRecipe ? (
      <View style={styles.actions}>
        {onEdit ? (
          <Button
            title="Editar presentación"
            variant="secondary"
            size="md"
            fullWidth={false}
            style={styles.action}
            accessibilityLabel={`Editar presentación ${variant.name}`}
            onPress={onEdit}
          />
        ) : null}
        {onRecipe ? (
          <Button
            title="Ingredientes y stock"
            variant="ghost"
            size="md"
            fullWidth={false}
            style={styles.action}
            accessibilityLabel={`Ingredientes y stock de ${variant.name}`}
            onPress={onRecipe}
          />
        ) : null}
      </View>
    ) : null}
  </Card>
);

/**
 * texts takes the free width, and minWidth 0 lets a long name shrink and wrap rather than push the
 * price out of the row. action grows, so a single button fills the row and two share it, wrapping
 * when they don't fit.
 */
const styles = StyleSheet.create({
  card: { gap: space.md },
  summary: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.medium },
  badge: { flexDirection: 'row', paddingTop: space.xs },
  action: { flexGrow: 1 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
