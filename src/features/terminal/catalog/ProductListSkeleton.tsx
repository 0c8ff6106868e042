/*
 * Draws placeholder rows for products that are still loading, six unless told otherwise. Each has
 * two stacked bars at the start and one at the end. The outer view is a single accessible element
 * with a status role and a label, so a screen reader hears one message about loading rather than a
 * run of empty shapes.
 */
import { StyleSheet, View } from 'react-native';
import { Skeleton } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';

export const ProductListSkeleton = ({ rows = 6 }: { rows?: number }) => (
  <View accessible role="status" aria-busy aria-label="Cargando productos…" style={styles.list}>
    {Array.from({ length: rows }, (_, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the rows are all alike
      <View key={index} style={styles.row}>
        <View style={styles.texts}>
          <Skeleton width="58%" height={16} />
          <Skeleton width="30%" height={12} />
        </View>
        <Skeleton width={64} height={16} />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  list: { gap: 10 },
  row: {
    minHeight: 80,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.navSurface,
  },
  texts: { flex: 1, gap: space.sm },
});
