/*
 * Shows the active options of a group read-only, with what each adds to the price. The query's
 * state decides the outcome: a skeleton while it loads, a warning with a retry when there is no
 * data, and otherwise the panel. With `removal` set, names gain "Sin" and prices are not looked
 * at, so an option with a surcharge still reads "Sin recargo".
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { useModifierOptions } from '@/domain/catalog/modifiers/modifierOptionQueries';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';
import { Callout, FormSkeleton, Text, tabularNums } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type ModifierOptionsPreviewProps = {
  groupId: string;
  /** The options are ingredients to leave out, which costs nothing. */
  removal?: boolean;
};

/** What the cashier will see of a group, with every surcharge. */
export function ModifierOptionsPreview({ groupId, removal = false }: ModifierOptionsPreviewProps) {
  const { data, isLoading, refetch } = useModifierOptions(groupId);
  const { accent } = useAppControlColors();
  // Loading has to be ruled out first, because data is missing then too and the warning below
  // would show in place of the skeleton.
  if (isLoading) return <FormSkeleton rows={2} />;
  if (!data) {
    return (
      <Callout
        variant="warning"
        title="No se pudieron cargar las opciones"
        description="Reintentá para revisar lo que ofrecerá este grupo."
        action={{ label: 'Reintentar', onPress: () => void refetch() }}
      />
    );
  }
  // A group whose options are all inactive ends up here as an empty list and gets the same text as
  // a group without options.
  const options = data.filter(({ isActive }) => isActive);
  return (
    <View style={[styles.panel, { backgroundColor: withAlpha(accent, 0.08) }]}>
      <Text variant="caption" tone="muted">
        Opciones que verá el cajero
      </Text>
      {options.map((option) => (
        <View key={option.id} style={styles.row}>
          <Text numberOfLines={2} style={styles.name}>
            {removal ? `Sin ${option.name}` : option.name}
          </Text>
          <Text variant="caption" tone="muted" style={[styles.surcharge, tabularNums]}>
            {removal ? 'Sin recargo' : surchargeOf(option)}
          </Text>
        </View>
      ))}
      {options.length === 0 ? <Text>Este grupo todavía no tiene opciones activas.</Text> : null}
      <Text variant="caption" tone="faint">
        {removal
          ? 'Quitar no tiene costo, aunque la opción tenga un recargo en otros productos.'
          : 'Los recargos se aplican según las opciones incluidas y las reglas de este producto.'}
      </Text>
    </View>
  );
}

/**
 * Works on a decimal, so "0.00" counts as zero and reads "Sin recargo". "500.00" becomes "+$500";
 * a negative amount gets no plus, and its sign is left to formatCLP.
 */
function surchargeOf({ priceDelta }: ModifierOption) {
  const delta = toDecimal(priceDelta);
  if (delta.isZero()) return 'Sin recargo';
  return `${delta.isPositive() ? '+' : ''}${formatCLP(delta)}`;
}

const styles = StyleSheet.create({
  panel: { gap: space.sm, padding: space.lg, borderRadius: radius.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, minHeight: 32 },
  name: { flex: 1 },
  surcharge: { fontWeight: font.weight.medium },
});
