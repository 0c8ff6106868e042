import { useQuery } from '@tanstack/react-query';
import { env } from '@/core/config/env';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { qrPermalinkUrl } from '@/domain/room/qr-points/qrPermalink';
import { tableQrBlock } from '@/domain/room/qr-points/qrTexts';
import { useStoreAddress } from '@/domain/room/qr-points/useStoreAddress';
import { useGenerateQrToken } from '@/domain/room/tables/tableEditing';
import { tablesQuery } from '@/domain/room/tables/tableQueries';
import type { DiningTable } from '@/domain/room/tables/types';

export type TableQr = ReturnType<typeof useTableQr>;

export function useTableQr(table: DiningTable) {
  const { isRead, permanentId: knownId, qrToken } = useTableNow(table);
  const address = useStoreAddress();
  const store = { ...address, isKnown: address.isKnown && (isRead || !table.locationId) };
  const { mutateAsync, data: generated, isPending } = useGenerateQrToken();
  const { run } = useOneAtATime();
  const block = tableQrBlock(table);
  const permanentId = knownId ?? generated?.permanentId;
  const { slug, isKnown } = store;
  return {
    store,
    block,
    permanentId,
    link:
      isKnown && slug && permanentId && !block
        ? qrPermalinkUrl(permanentId, { slug, configuredOrigin: env.storefrontOrigin })
        : null,
    /** A new code comes with its token, which the list of tables shows a moment later. */
    token: qrToken ?? generated?.permanentId ?? null,
    isGenerating: isPending,
    // A failure shows as a notice of its own.
    generate: () => void run(() => mutateAsync(table.id).catch(() => undefined)),
  };
}

/** A colleague may have moved its code to another table since the floor was read. */
function useTableNow(table: DiningTable) {
  const { data, isFetchedAfterMount: isRead } = useQuery({
    ...tablesQuery(table.locationId),
    refetchOnMount: 'always',
  });
  const now = (isRead && data?.find(({ id }) => id === table.id)) || table;
  return { isRead, permanentId: now.permanentId, qrToken: now.qrToken };
}
