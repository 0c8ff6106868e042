import { StyleSheet, View } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { isSingleSelect } from '@/domain/catalog/modifier-selection/groupRules';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import type { Product } from '@/domain/catalog/products/types';
import { Chip, RowSeparator, StateView, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';
import { PreviewGroup } from './components/PreviewGroup';
import { usePosPreviewState } from './usePosPreviewState';

/** Tries out one unit of a product with its options. It sells nothing. */
export function PosPreview({ product }: { product: Product }) {
  const preview = usePosPreviewState(product);
  // A basePrice of null or undefined means that neither the chosen variant nor the product has a
  // price. The heading then says so and the result line shows a dash, so that a total without a
  // base is not mistaken for a price.
  const { variants, groups, basePrice } = preview;
  return (
    <View style={styles.preview}>
      <Text variant="label" tone="muted">
        Vista previa en el POS
      </Text>
      <View>
        <Text numberOfLines={1} style={styles.strong}>
          {product.name}
        </Text>
        <Text variant="caption" tone="muted">
          {basePrice == null ? 'Sin precio configurado' : `Desde ${formatCLP(basePrice)}`}
        </Text>
      </View>
      <RowSeparator inset={0} />
      <StateView
        loading={preview.isLoading}
        skeletonRows={2}
        empty={variants.length === 0 && groups.length === 0}
        emptyLabel="Configurá precio y modificadores para ver cómo se cobra."
      >
        {variants.length > 0 ? (
          <PreviewGroup title="Variante" required>
            {variants.map(({ id, name, price }) => (
              <Chip
                key={id}
                label={name}
                badge={formatCLP(price)}
                active={id === preview.variantId}
                onPress={() => preview.setVariantId(id)}
              />
            ))}
          </PreviewGroup>
        ) : null}
        {groups.map((group) => (
          <PreviewGroup
            key={group.pmgId}
            title={group.name}
            required={group.required}
            hint={hintOf(group)}
          >
            {group.options.length === 0 ? (
              <Text variant="caption" tone="muted">
                Sin opciones
              </Text>
            ) : null}
            {group.options.map(({ id, name, priceDelta }) => (
              <Chip
                key={id}
                label={name}
                badge={deltaText(priceDelta)}
                active={preview.selection[group.groupId]?.includes(id) ?? false}
                onPress={() => preview.toggleOption(group, id)}
              />
            ))}
          </PreviewGroup>
        ))}
      </StateView>
      <RowSeparator inset={0} />
      <View aria-live="polite" style={styles.result}>
        <Text tone="muted" style={styles.label}>
          {preview.isMissingRequired ? 'Falta una opción obligatoria' : 'Total simulado'}
        </Text>
        <Text style={[styles.strong, tabularNums]}>
          {basePrice == null ? '—' : formatCLP(preview.total)}
        </Text>
      </View>
      <Text variant="caption" tone="muted">
        Solo una simulación: probar opciones acá no afecta ninguna venta.
      </Text>
    </View>
  );
}

/**
 * A group that takes one option needs no hint. For the others the upper limit is named: a
 * maxSelect of 3 gives "Elegí hasta 3".
 */
const hintOf = (group: EffectiveModifierGroup) =>
  isSingleSelect(group) ? undefined : `Elegí hasta ${group.maxSelect}`;

/**
 * Makes the badge of an option from its price difference: 500 gives a plus and the formatted 500,
 * -500 a minus and the same amount.
 */
function deltaText(priceDelta: string | number) {
  const delta = toDecimal(priceDelta);
  // An option that costs nothing extra gets no badge. The test is made on the decimal, so "0" and
  // "0.00" both count as zero.
  if (delta.isZero()) return undefined;
  // The sign is written here, so the amount goes in without its own, or a discount would show two.
  return `${delta.isNegative() ? '−' : '+'} ${formatCLP(delta.abs())}`;
}

/**
 * The label takes the free width of the result row, which keeps the amount at its right end.
 */
const styles = StyleSheet.create({
  preview: { gap: space.md },
  strong: { fontWeight: font.weight.bold },
  result: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  label: { flex: 1 },
});
