/*
 * Turns report HTML into a PDF and hands it to the share sheet, one run at a time. Printing and
 * sharing sit in one try, so a failure of either ends in the same toast.
 */
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { htmlToPdf } from '@/platform/printHtml';
import { shareFile } from '@/ui/share/sharing';

const PDF = { mimeType: 'application/pdf', typeIdentifier: 'com.adobe.pdf' };

export function useReportShare() {
  const { run, isRunning } = useOneAtATime();
  /** Settles when the share sheet is done, whatever came of it. */
  const share = async (html: string) => {
    await run(async () => {
      try {
        const uri = await htmlToPdf(html);
        // Without a uri nothing is shared and no message appears.
        if (uri) await shareFile({ uri, ...PDF });
      } catch {
        addToast({ title: 'No se pudo generar el PDF', color: 'danger' });
      }
    });
  };
  return { share, isSharing: isRunning };
}
