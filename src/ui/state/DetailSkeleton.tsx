/*
 * Draws placeholder lines with a short bar at the left and a longer one at the right.
 */
import { StyleSheet, View } from 'react-native';
import { RowSeparator } from '../card/RowSeparator';
import { LoadingBlock } from './LoadingBlock';
import { Skeleton } from './Skeleton';

export function DetailSkeleton({ rows = 6 }: { rows?: number }) {
  // Separators stand only between rows, five for six, and the gap is 0 because the padding of 14
  // keeps the lines apart.
  return (
    <LoadingBlock
      rows={rows}
      gap={0}
      renderRow={(index) => (
        <View key={index}>
          {index > 0 && <RowSeparator inset={0} />}
          <View style={styles.line}>
            <Skeleton width="28%" height={14} />
            <Skeleton width="42%" height={14} />
          </View>
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', paddingVertical: 14 },
});
