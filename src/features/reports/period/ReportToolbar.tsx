import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';
import { ReportRangeChips } from './ReportRangeChips';
import type { ReportRange } from './useReportRange';

type ReportToolbarProps = {
  range: ReportRange;
  showCompare?: boolean;
  /** At the end of the periods: a button. */
  trailing?: ReactNode;
  /** Further choices, below the period. */
  children?: ReactNode;
};

/** What a report is about: it stays above the figures, and above their failure. */
export const ReportToolbar = ({
  range,
  showCompare = false,
  trailing,
  children,
}: ReportToolbarProps) => (
  <View style={styles.toolbar}>
    <ReportRangeChips
      value={range.preset}
      onChange={range.setPreset}
      compare={range.compare}
      onToggleCompare={showCompare ? range.setCompare : undefined}
      custom={range.custom}
      onSetCustom={range.setCustomRange}
      trailing={trailing}
    />
    {children}
  </View>
);

const styles = StyleSheet.create({ toolbar: { gap: space.md } });
