/*
 * Offers the preset periods as chips, with an optional chip for custom days, a comparison switch
 * and a trailing element. The chosen period belongs to the parent; the one state kept here is
 * whether the date sheet is open. Pressing the custom chip merely opens that sheet, and the chosen
 * days then reach the parent through onSetCustom rather than onChange.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChipGroup } from '@/ui';
import { space } from '@/ui/tokens';
import { CompareSwitch } from './CompareSwitch';
import { ReportDateRangeSheet } from './ReportDateRangeSheet';
import { type DayRange, type ReportRangePreset, rangeShortLabel } from './reportRange';

const PRESETS: readonly { value: ReportRangePreset; label: string }[] = [
  { value: 'today', label: 'Hoy' },
  { value: 'week', label: '7 días' },
  { value: 'month', label: 'Mes' },
];

type ReportRangeChipsProps = {
  value: ReportRangePreset;
  onChange: (preset: ReportRangePreset) => void;
  compare?: boolean;
  onToggleCompare?: (compare: boolean) => void;
  /**
   * Kept apart from value: the days may be remembered while another preset is active, and the
   * sheet then opens with them.
   */
  custom: DayRange | null;
  /** Without it there are no days to choose. */
  onSetCustom?: (dateFrom: string, dateTo: string) => void;
  /** At the end of the row: a button. */
  trailing?: ReactNode;
};

export function ReportRangeChips({
  value,
  onChange,
  compare = false,
  onToggleCompare,
  custom,
  onSetCustom,
  trailing,
}: ReportRangeChipsProps) {
  // The sheet is mounted only while this is true, so reopening it starts from the custom days, not
  // from an abandoned choice.
  const [isPicking, setPicking] = useState(false);
  // The chip names the days while they are in use, such as "1 mar – 15 dic", and reads
  // "Personalizado" under any other preset.
  const ownLabel = value === 'custom' && custom ? rangeShortLabel(custom) : 'Personalizado';
  return (
    <View style={styles.chips}>
      <View style={styles.row}>
        <View style={styles.periods}>
          <ChipGroup
            // With new days the row opens anew, so that the end of a long range is in sight.
            key={custom && rangeShortLabel(custom)}
            layout="horizontal"
            value={value}
            options={onSetCustom ? [...PRESETS, { value: 'custom', label: ownLabel }] : PRESETS}
            // The period changes once its days are chosen.
            onChange={(preset) => (preset === 'custom' ? setPicking(true) : onChange(preset))}
          />
        </View>
        {trailing}
      </View>
      {onToggleCompare ? <CompareSwitch value={compare} onChange={onToggleCompare} /> : null}
      {isPicking && onSetCustom ? (
        <ReportDateRangeSheet
          initialFrom={custom?.dateFrom}
          initialTo={custom?.dateTo}
          onApply={onSetCustom}
          onClose={() => setPicking(false)}
        />
      ) : null}
    </View>
  );
}

/**
 * The chips take the width that the trailing element leaves, and minWidth 0 lets them get narrower
 * than their content instead of pushing it out.
 */
const styles = StyleSheet.create({
  chips: { gap: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  periods: { flex: 1, minWidth: 0 },
});
