import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';
import { CHIP_WIDTH } from './TableChip';

type TableColumnsProps = { label: string; children: ReactNode };

/** They keep the tables of the last row as wide as all others: more than any sheet has columns. */
const FILLERS = ['a', 'b', 'c', 'd', 'e', 'f'];

/** One table to choose among `TableChip`s, in columns of one width: three on a phone. */
export const TableColumns = ({ label, children }: TableColumnsProps) => (
  <View role="radiogroup" aria-label={label} style={styles.columns}>
    {children}
    {FILLERS.map((name) => (
      <View key={name} style={styles.filler} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  // Each chip brings the space below it, and a row of fillers takes none.
  columns: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: space.sm,
    marginBottom: -space.sm,
  },
  filler: { flexGrow: 1, flexBasis: CHIP_WIDTH },
});
