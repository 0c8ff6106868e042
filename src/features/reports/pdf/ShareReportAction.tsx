/*
 * Draws the share button of a report and, on press, builds the HTML document and hands it to the
 * share hook. The brand and the sharing state come from hooks; the report comes in as `data`, null
 * while there is nothing to share.
 */
import Share2 from 'lucide-react-native/icons/share-2';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { serviceNow } from '@/core/dates/serviceClock';
import { useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, withAlpha } from '@/ui/tokens';
import { type ReportExportData, reportHtml } from './reportHtml';
import { useReportBrand } from './useReportBrand';
import { useReportShare } from './useReportShare';

const SIZE = 40;

/** Hands the report on the screen to other apps as a PDF. */
export function ShareReportAction({ data }: { data: ReportExportData | null }) {
  const color = useAppColor();
  const brandAt = useReportBrand();
  const { share, isSharing } = useReportShare();
  // Blocks a second press while a share is under way, when the spinner also takes the place of the
  // icon.
  const isDisabled = data === null || isSharing;
  return (
    <Pressable
      role="button"
      aria-label="Compartir reporte en PDF"
      aria-disabled={isDisabled}
      aria-busy={isSharing}
      disabled={isDisabled}
      hitSlop={6}
      onPress={() => {
        // The button is disabled without data, but TypeScript can't tell that from isDisabled, so
        // the check narrows the type.
        if (!data) return;
        const { title, subtitle, sections, warning } = data;
        // The brand is made at the press, not on render, so the time given to it is that of the
        // sharing. The promise is not awaited; isSharing shows the progress.
        void share(reportHtml(title, subtitle, sections, brandAt(new Date(serviceNow())), warning));
      }}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: withAlpha(color, isDisabled ? 0.07 : 0.16) },
        pressed && styles.pressed,
      ]}
    >
      {isSharing ? (
        <ActivityIndicator size="small" color={color} />
      ) : (
        <Share2 size={18} color={isDisabled ? colors.textFaint : color} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  pressed: { opacity: 0.8 },
});
