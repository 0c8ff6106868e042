import BadgePercent from 'lucide-react-native/icons/badge-percent';
import { StyleSheet, View } from 'react-native';
import type { Product } from '@/domain/catalog/products/types';
import { Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { usePromotionsAhead } from './usePromotionsAhead';

/** Before a guest hears the cart's total: the charge asks for less. */
export function PromotionsNote({ products }: { products: readonly Product[] }) {
  const [first, ...others] = usePromotionsAhead(products);
  if (!first) return null;
  const what = others.length > 0 ? 'Las promociones se descuentan' : `${first.name}: se descuenta`;
  return (
    <View accessible aria-live="polite" style={styles.note}>
      <BadgePercent size={16} color={colors.warning} />
      <Text variant="caption" numberOfLines={2} style={styles.text}>
        {`${what} al cobrar`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  note: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  text: { flexShrink: 1, color: colors.warning },
});
