/*
 * Draws placeholder cards in one loading block, each with two bars at the left and a short one at
 * the right.
 */
import { StyleSheet, View } from 'react-native';
import { colors, radius, space } from '../tokens';
import { LoadingBlock } from './LoadingBlock';
import { Skeleton } from './Skeleton';

export function SkeletonList({ rows = 6 }: { rows?: number }) {
  return <LoadingBlock rows={rows} gap={8} renderRow={(index) => <SkeletonRow key={index} />} />;
}

/**
 * The left column takes the room beside the 56-point bar, and its 55% and 32% are shares of that
 * column.
 */
function SkeletonRow() {
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <Skeleton width="55%" height={14} />
        <Skeleton width="32%" height={11} />
      </View>
      <Skeleton width={56} height={14} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surfaceAlt,
  },
  texts: { flex: 1, gap: 6 },
});
