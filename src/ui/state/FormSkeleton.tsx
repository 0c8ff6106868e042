/*
 * Draws placeholder fields, each a thin bar 8 points above a tall one, so a row is 12 + 8 + 46 =
 * 66 points high.
 */
import { View } from 'react-native';
import { LoadingBlock } from './LoadingBlock';
import { Skeleton } from './Skeleton';

export function FormSkeleton({ rows = 5 }: { rows?: number }) {
  return (
    <LoadingBlock
      rows={rows}
      gap={16}
      renderRow={(index) => (
        <View key={index} style={{ gap: 8 }}>
          <Skeleton width="35%" height={12} />
          <Skeleton height={46} radius={12} />
        </View>
      )}
    />
  );
}
