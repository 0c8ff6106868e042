import { env } from '@/core/config/env';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { qrPermalinkUrl } from '@/domain/room/qr-points/qrPermalink';
import { tableQrBlock } from '@/domain/room/qr-points/qrTexts';
import { useStoreAddress } from '@/domain/room/qr-points/useStoreAddress';
import { useGenerateQrToken } from '@/domain/room/tables/tableEditing';
import type { DiningTable } from '@/domain/room/tables/types';

export type TableQr = ReturnType<typeof useTableQr>;

export function useTableQr(table: DiningTable) {
  const store = useStoreAddress();
  const { mutateAsync, data: generated, isPending } = useGenerateQrToken();
  const { run } = useOneAtATime();
  const block = tableQrBlock(table);
  const permanentId = generated?.permanentId ?? table.permanentId;
  const { slug } = store;
  return {
    store,
    block,
    permanentId,
    link:
      slug && permanentId && !block
        ? qrPermalinkUrl(permanentId, { slug, configuredOrigin: env.storefrontOrigin })
        : null,
    /** A new code comes with its token, which the list of tables shows a moment later. */
    token: table.qrToken ?? generated?.permanentId ?? null,
    isGenerating: isPending,
    // A failure shows as a notice of its own.
    generate: () => void run(() => mutateAsync(table.id).catch(() => undefined)),
  };
}
