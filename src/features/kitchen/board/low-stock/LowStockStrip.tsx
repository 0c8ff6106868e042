import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useVariantAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { groupLowStock, type LowStockEntry } from './groupLowStock';

export function useLowStockStrip(enabled = true) {
  const { data = [], isLoading } = useVariantAvailability(enabled);
  return { items: groupLowStock(data), isLoading };
}

/** Tells the cooks what is about to run out. */
export function LowStockStrip() {
  const { items } = useLowStockStrip();
  if (items.length === 0) return null;
  return (
    <View
      accessible
      role="alert"
      aria-label={`Por agotarse: ${items.map(spokenEntry).join('. ')}`}
      style={styles.banner}
    >
      <TriangleAlert size={20} color={colors.warning} />
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        aria-hidden
        contentContainerStyle={styles.entries}
      >
        {items.map(({ inventoryItemId, name, remaining }) => (
          <Text key={inventoryItemId} numberOfLines={1}>
            <Text style={styles.name}>{name}</Text>
            {remaining === 0 ? ' · sin stock' : ` · hasta ${remaining} preparaciones`}
          </Text>
        ))}
      </ScrollView>
    </View>
  );
}

const spokenEntry = ({ name, remaining }: LowStockEntry) =>
  remaining === 0
    ? `${name}, sin stock`
    : `${name}, permite preparar hasta ${remaining} unidades según el producto`;

const styles = StyleSheet.create({
  banner: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    backgroundColor: withAlpha(colors.warning, 0.12),
  },
  entries: { gap: space.lg },
  name: { fontWeight: font.weight.medium },
});
