import { useQueryClient } from '@tanstack/react-query';
import { readNow } from '@/core/cache/readNow';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { websiteQuery } from '@/domain/online-store/website/websiteQueries';
import { qrPointsQuery } from '@/domain/room/qr-points/qrPointQueries';

/**
 * Reads the points and the store's address once more before anything is printed or written. That stays
 * on the tables for years, and a colleague may have moved or deleted codes since the page was opened.
 */
export function useLastLook() {
  const client = useQueryClient();
  const canReadStore = useCan('WEBSITE_VIEW');
  const { run, isRunning } = useOneAtATime();

  /** Of all points, or of the one that it is about. */
  async function look(id?: string) {
    const [points] = await Promise.all([
      readNow(client, qrPointsQuery(false)),
      canReadStore && readNow(client, websiteQuery),
    ]);
    if (!id || points.some((point) => point.id === id)) return true;
    addToast({
      title: 'Ese punto QR ya no existe',
      description: 'Lo eliminaron desde otro dispositivo.',
      color: 'warning',
    });
    return false;
  }

  return {
    isLooking: isRunning,
    /** Goes on once the page shows what there is now. People hear why it doesn't. */
    async lookAndThen(goOn: () => void, id?: string) {
      const isThere = await run(() =>
        look(id).catch((error) => {
          addToast(errorToast(error, 'No se pudo revisar si los códigos cambiaron'));
          return false;
        }),
      );
      if (isThere) goOn();
    },
  };
}
