import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';
import type { ReportExportData } from '../pdf/reportHtml';
import { ShareReportAction } from '../pdf/ShareReportAction';
import { ReportRangeChips } from './ReportRangeChips';
import type { ReportRange } from './useReportRange';

type ReportToolbarProps = {
  range: ReportRange;
  showCompare?: boolean;
  /** What the button for a PDF shares; null while there is nothing yet. Without it there is no button. */
  exportData?: ReportExportData | null;
  /** Further choices, below the period. */
  children?: ReactNode;
};

/** What a report is about: it stays above the figures, and above their failure. */
export const ReportToolbar = ({
  range,
  showCompare = false,
  exportData,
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
      trailing={exportData === undefined ? undefined : <ShareReportAction data={exportData} />}
    />
    {children}
  </View>
);

const styles = StyleSheet.create({ toolbar: { gap: space.md } });
