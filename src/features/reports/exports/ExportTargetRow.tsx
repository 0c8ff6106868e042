/*
 * Draws one exportable report with its icon, texts and a button for each file format. A press
 * hands the target, the period and the format to the export hook, whose job comes back as the
 * format being built. That one value drives both buttons: it disables the two of them and puts the
 * spinner on the one that was pressed.
 */
import Download from 'lucide-react-native/icons/download';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { ReportRangeParams } from '@/domain/reports/periodReport';
import { IconTile, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import type { ExportFormat } from './exportedFile';
import type { ExportTarget } from './exportTargets';
import { useReportFileExport } from './useReportFileExport';

/**
 * Sets the order of the buttons: XLSX stands before CSV.
 */
const FORMATS: readonly ExportFormat[] = ['xlsx', 'csv'];

type ExportTargetRowProps = { target: ExportTarget; params: ReportRangeParams };

/** One report, with a button for each kind of file. */
export function ExportTargetRow({ target, params }: ExportTargetRowProps) {
  const color = useAppColor();
  // Called once in each row, so the format under way is remembered per row and not for the whole
  // list.
  const { exportFile, job } = useReportFileExport();
  const { icon, label, hint } = target;
  return (
    <View role="listitem" style={styles.row}>
      <IconTile icon={icon} tint={color} size={40} />
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.label}>
          {label}
        </Text>
        <Text tone="muted" numberOfLines={3} style={styles.hint}>
          {hint}
        </Text>
      </View>
      <View style={styles.buttons}>
        {FORMATS.map((format) => (
          <FormatButton
            key={format}
            format={format}
            label={label}
            isBusy={job === format}
            isDisabled={job !== null}
            onPress={() => void exportFile(target, params, format)}
          />
        ))}
      </View>
    </View>
  );
}

type FormatButtonProps = {
  format: ExportFormat;
  /** Of its report. */
  label: string;
  /**
   * This very format is being built. With job at "xlsx", the XLSX button is busy and disabled,
   * while the CSV one is just disabled.
   */
  isBusy: boolean;
  /**
   * True while either format is being built, so a busy button is also a disabled one.
   */
  isDisabled: boolean;
  onPress: () => void;
};

function FormatButton({ format, label, isBusy, isDisabled, onPress }: FormatButtonProps) {
  // Kept apart from the faint color below because the spinner shows in the app's color even though
  // its button is disabled by then.
  const appColor = useAppColor();
  const color = isDisabled ? colors.textFaint : appColor;
  // Serves both as the visible text and in the spoken label, which adds the report's name since
  // the rows all repeat the same two formats.
  const name = format.toUpperCase();
  return (
    <Pressable
      role="button"
      aria-label={`Descargar ${label} en ${name}`}
      aria-disabled={isDisabled}
      aria-busy={isBusy}
      disabled={isDisabled}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: withAlpha(color, isDisabled ? 0.07 : 0.14) },
        pressed && styles.pressed,
      ]}
    >
      {isBusy ? (
        <ActivityIndicator size="small" color={appColor} />
      ) : (
        <>
          <Download size={12} color={color} />
          <Text style={[styles.format, { color }]}>{name}</Text>
        </>
      )}
    </Pressable>
  );
}

/**
 * Buttons are at least 34 high, and the hitSlop of 6 above and below brings the touch area to 46.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: space.sm,
    paddingVertical: 10,
  },
  // Enlarged words would break in less room, so that the buttons go below them.
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 125, gap: 2, marginLeft: space.xs },
  label: { fontWeight: font.weight.medium },
  hint: { fontSize: font.size.xs },
  buttons: { flexDirection: 'row', gap: space.sm },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    minWidth: 58,
    minHeight: 34,
    paddingHorizontal: space.sm,
    borderRadius: radius.pill,
  },
  format: { fontSize: font.size.xs, fontWeight: font.weight.bold },
  pressed: { opacity: 0.8 },
});
