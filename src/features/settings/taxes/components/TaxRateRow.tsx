/*
 * Draws one tax rate as a row with its name, badges, percentage and a sentence on what it does at
 * the till. The same texts go into a pressable row or a plain one, depending on whether the caller
 * passes onPress.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { Badge, PressableScale, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

/** Without `onPress` the row is only read. */
export function TaxRateRow({ rate, onPress }: { rate: TaxRate; onPress?: () => void }) {
  // A plain View has no button role and no chevron, so a reader is not offered an action that does
  // not exist.
  if (!onPress) {
    return (
      <View style={styles.row}>
        <RateTexts rate={rate} />
      </View>
    );
  }
  return (
    <PressableScale
      role="button"
      accessibilityHint="Editá el nombre, el porcentaje o su estado"
      onPress={onPress}
      style={styles.row}
    >
      <RateTexts rate={rate} />
      <ChevronRight size={18} color={colors.textFaint} />
    </PressableScale>
  );
}

/**
 * A default that is switched off carries both badges, with 'Por defecto' in the danger colour; an
 * active rate that is not the default carries none.
 */
function RateTexts({ rate }: { rate: TaxRate }) {
  const { name, percentage, isDefault, isActive } = rate;
  return (
    <>
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text style={[styles.strong, styles.name]}>{name}</Text>
          {isDefault ? (
            <Badge label="Por defecto" color={isActive ? colors.success : colors.danger} />
          ) : null}
          {isActive ? null : <Badge label="Inactiva" color={colors.warning} />}
        </View>
        <Text variant="caption" tone="muted">
          {effectOf(rate)}
        </Text>
      </View>
      <Text style={[styles.strong, tabularNums]}>{percentage}%</Text>
    </>
  );
}

/**
 * Both flags matter, which gives four sentences. The default is checked first because its being
 * off affects every product without a rate of its own, while another rate being off affects just
 * the products that use it.
 */
function effectOf({ isDefault, isActive }: TaxRate) {
  if (isDefault) {
    return isActive
      ? 'Se aplica a los productos sin tasa propia'
      : 'Predeterminada pero inactiva: el POS no la aplica';
  }
  return isActive
    ? 'Se aplica sólo a los productos que la tengan asignada'
    : 'Inactiva: los productos que la usen pasan a la tasa por defecto';
}

/**
 * In texts, flex with minWidth 0 lets a long name wrap within its column instead of pushing the
 * percentage out of the row.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  heading: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  name: { maxWidth: '100%' },
  strong: { fontWeight: font.weight.medium },
});
