/*
 * Previews a product as a catalogue card from the unsaved fields, so nothing has to be stored
 * first. The category name is looked up by id in the loaded categories, and a blank name is
 * replaced by placeholder text.
 */
import { StyleSheet, View } from 'react-native';
import { formatAmount } from '@/core/money/money';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { ProductMonogram, Text, useAppColor } from '@/ui';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import type { ProductFields } from '../productFields';

type ProductDraftPreviewProps = {
  fields: ProductFields;
  /** The address of the chosen photo. */
  photo?: string;
};

export function ProductDraftPreview({ fields, photo }: ProductDraftPreviewProps) {
  const appColor = useAppColor();
  const { data: categories } = useCategories();
  // Stays undefined while the categories load or when none was chosen, and the line then reads Sin
  // categoría.
  const category = categories?.find(({ id }) => id === fields.categoryId);
  const name = fields.name.trim();
  return (
    <View style={[styles.card, { backgroundColor: withAlpha(appColor, 0.08) }]}>
      <Text variant="label" tone="muted">
        Vista previa · catálogo
      </Text>
      <View style={styles.row}>
        <ProductMonogram name={name || 'Producto'} uri={photo} size={64} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.strong}>
            {name || 'Tu próximo producto'}
          </Text>
          <Text variant="caption" tone="muted">
            {`${category?.name ?? 'Sin categoría'} · ${fields.isActive ? 'Activo' : 'Inactivo'}`}
          </Text>
          <Text style={[styles.strong, { color: appColor }]}>{priceLine(fields)}</Text>
        </View>
      </View>
    </View>
  );
}

/**
 * The order of the checks matters: product type wins over sell mode, so a VARIANTED product shows
 * no single price even if one was typed, and OPEN returns before a missing price is asked for. A
 * WEIGHT price adds the unit: if formatAmount gives 1.500 and the unit is kg, the line is $ 1.500
 * / kg.
 */
function priceLine({ productType, sellMode, price, measureUnit }: ProductFields) {
  if (productType === 'VARIANTED') return 'Precios por variante';
  if (productType === 'BUNDLE') return 'Configurá sus componentes al continuar';
  if (sellMode === 'OPEN') return 'El precio se ingresa al vender';
  if (!price) return 'Agregá su precio de venta';
  return `$ ${formatAmount(price)}${sellMode === 'WEIGHT' ? ` / ${measureUnit}` : ''}`;
}

const styles = StyleSheet.create({
  card: { gap: space.md, padding: space.lg, borderRadius: radius.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.lg },
  texts: { flex: 1, gap: 2 },
  strong: { fontWeight: font.weight.bold },
});
