/*
 * Reads the availability of the variants, reduces it to one entry for each scarce ingredient and
 * draws these in a row that scrolls sideways. The hook stands apart from the strip because
 * useWaitsForNotices needs its loading state as well, to hold tickets back until the strip is
 * known. The entries are worded twice, once to be read on the screen and once to be spoken.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { StyleSheet, View } from 'react-native';
import { useVariantAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { Text } from '@/ui';
import { FadingRow } from '@/ui/chips/FadingRow';
import { useSidewaysScroll } from '@/ui/chips/useSidewaysScroll';
import { colors, font, radius, space } from '@/ui/tokens';
import { groupLowStock, type LowStockEntry } from './groupLowStock';

/**
 * While nothing has been read the list is empty too, so only isLoading tells "not known yet" from
 * "nothing is scarce".
 */
export function useLowStockStrip(enabled = true) {
  const { data = [], isLoading } = useVariantAvailability(enabled);
  return { items: groupLowStock(data), isLoading };
}

/** The colour of warnings at 12 % on the page. The entries can run out into a solid one only. */
const BANNER = '#271D0B';

/** Tells the cooks what is about to run out. */
export function LowStockStrip() {
  const { items } = useLowStockStrip();
  const scrollView = useSidewaysScroll();
  // Has to come after both hooks, which must run on every render.
  if (items.length === 0) return null;
  return (
    <View
      accessible
      role="alert"
      aria-label={`Por agotarse: ${items.map(spokenEntry).join('. ')}`}
      style={styles.banner}
    >
      <TriangleAlert size={20} color={colors.warning} />
      <View aria-hidden style={styles.row}>
        <FadingRow scrollViewRef={scrollView} bg={BANNER} endSpace={0} style={styles.entries}>
          {items.map(({ inventoryItemId, name, remaining }) => (
            <Text key={inventoryItemId} numberOfLines={1}>
              <Text style={styles.name}>{name}</Text>
              {remaining === 0 ? ' · sin stock' : ` · hasta ${remaining} preparaciones`}
            </Text>
          ))}
        </FadingRow>
      </View>
    </View>
  );
}

/**
 * groupLowStock raises negative counts to 0, so the test for 0 also covers what was oversold.
 */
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
    backgroundColor: BANNER,
  },
  row: { flex: 1 },
  entries: { gap: space.lg },
  name: { fontWeight: font.weight.medium },
});
