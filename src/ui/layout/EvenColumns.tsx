import { StyleSheet, View, type ViewProps } from 'react-native';
import { space } from '../tokens';

type EvenColumnsProps = ViewProps & {
  /** The `flexBasis` of what stands in them, which also has to grow. */
  columnWidth: number;
};

/** They keep what stands in the last row as wide as all else: more than any page has columns. */
const FILLERS = ['a', 'b', 'c', 'd', 'e', 'f'];

/** Tiles in as many columns as there is room for, all of one width, which end with the row. */
export const EvenColumns = ({ columnWidth, children, ...group }: EvenColumnsProps) => (
  <View {...group} style={styles.columns}>
    {children}
    {FILLERS.map((name) => (
      <View key={name} style={[styles.filler, { flexBasis: columnWidth }]} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  // Each tile brings the space below it, and a row of fillers takes none.
  columns: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: space.sm,
    marginBottom: -space.sm,
  },
  filler: { flexGrow: 1 },
});
