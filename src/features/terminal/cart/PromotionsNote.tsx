import BadgePercent from 'lucide-react-native/icons/badge-percent';
import { StyleSheet, View } from 'react-native';
import type { Product } from '@/domain/catalog/products/types';
import { Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';
import { usePromotionsAhead } from './usePromotionsAhead';

/** Before a guest hears the cart's total: the charge asks for less. */
export function PromotionsNote({ products }: { products: readonly Product[] }) {
  const [first, ...others] = usePromotionsAhead(products);
  const { isLow } = useBreakpoint();
  if (!first) return null;
  return (
    <View accessible aria-live="polite" style={styles.note}>
      <BadgePercent size={16} color={colors.warning} />
      <Text variant="caption" numberOfLines={isLow ? 1 : 2} style={styles.text}>
        {/* A long name may be cut, and not what it means for the price. */}
        {others.length > 0
          ? 'Al cobrar se descuentan las promociones'
          : `Al cobrar se descuenta: ${first.name}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  note: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  text: { flexShrink: 1, color: colors.warning },
});
