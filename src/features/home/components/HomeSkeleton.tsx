/*
 * Stands in for the home screen while it loads, with grey blocks in a column. The group is
 * announced as one busy status rather than block by block.
 */
import { StyleSheet, View } from 'react-native';
import { Skeleton } from '@/ui';
import { space } from '@/ui/tokens';

export function HomeSkeleton() {
  return (
    <View accessible role="status" aria-label="Cargando…" aria-busy style={styles.column}>
      <Skeleton height={150} radius={24} />
      <View style={styles.row}>
        <Skeleton width="31%" height={86} radius={16} />
        <Skeleton width="31%" height={86} radius={16} />
        <Skeleton width="31%" height={86} radius={16} />
      </View>
      <View style={styles.row}>
        <Skeleton width="48%" height={92} radius={16} />
        <Skeleton width="48%" height={92} radius={16} />
      </View>
      <Skeleton height={110} radius={16} />
    </View>
  );
}

/**
 * The widths leave the gaps: three blocks of 31% leave 7% to share out, two of 48% leave 4%.
 */
const styles = StyleSheet.create({
  column: { gap: space.lg },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
});
