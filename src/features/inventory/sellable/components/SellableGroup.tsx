/*
 * Draws one titled group of products, where pressing a row opens the item that limits that
 * product. A single tone colours the title, the quantities and, thinned out, the row backgrounds.
 */
import { router } from 'expo-router';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { PressableScale, Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import type { SellableRow } from '../sellableProducts';

type SellableGroupProps = { title: string; help: string; tone: string; rows: SellableRow[] };

export function SellableGroup({ title, help, tone, rows }: SellableGroupProps) {
  // An empty group leaves nothing behind, not even its title, so the page can render its three
  // groups without checking.
  if (rows.length === 0) return null;
  return (
    <View style={styles.group}>
      <View>
        <Text role="heading" style={[styles.strong, { color: tone }]}>
          {title}
        </Text>
        <Text variant="caption" tone="muted">
          {help}
        </Text>
      </View>
      {rows.map((row) => (
        <SellableProduct key={row.productId} row={row} tone={tone} />
      ))}
    </View>
  );
}

/**
 * The row background appends the hex digits 14 to tone as its alpha, 20 of 255 or about 8 %. This
 * needs a tone written as # and six digits; a named or rgb() colour would not survive it.
 */
function SellableProduct({ row, tone }: { row: SellableRow; tone: string }) {
  const { productName, remaining, limitingItemId, limitingItemName } = row;
  // Null means sold by weight, while 0 is a real count, so the test is for null and not for truth:
  // 0 gives 'quedan 0'.
  const stock = remaining === null ? 'se vende por peso' : `quedan ${remaining}`;
  return (
    <PressableScale
      role="button"
      aria-label={`${productName}, ${stock}. Limita ${limitingItemName}`}
      onPress={() => router.push(`/inventory/${limitingItemId}`)}
      style={[styles.row, { backgroundColor: `${tone}14` }]}
    >
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.strong}>
          {productName}
        </Text>
        <Text variant="caption" tone="muted">
          Limita: {limitingItemName}
        </Text>
      </View>
      <Text style={[styles.strong, tabularNums, { color: tone }]}>{remaining ?? 'peso'}</Text>
      <ChevronRight size={16} color={colors.textFaint} />
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 60,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderRadius: radius.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
});
