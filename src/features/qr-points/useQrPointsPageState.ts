/*
 * Brings together the QR points, the store's address, the tag marks and the filter into one state
 * for the page. Links are built from the address, tag states from links and marks, and the filter
 * and the summary both use those states, so they can't disagree. Changes to a point go to the
 * service first and then read the list again; nothing is altered locally in between.
 */
import { useEffect, useState } from 'react';
import { env } from '@/core/config/env';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { nfcTagStatus } from '@/domain/room/qr-points/nfcTagStatus';
import { qrPermalinkUrl } from '@/domain/room/qr-points/qrPermalink';
import {
  deployableQrPoints,
  filterQrPoints,
  type QrPointFilter,
  qrPointName,
  sortQrPoints,
  summarizeQrPoints,
} from '@/domain/room/qr-points/qrPointList';
import { useQrPoints, useUpdateQrPoint } from '@/domain/room/qr-points/qrPointQueries';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { useStoreAddress } from '@/domain/room/qr-points/useStoreAddress';
import { hydrateNfcTagMarks, useNfcTagMarks } from './nfc/nfcTagMarks';
import type { NfcWriteTarget } from './nfc/nfcWriteSession';
import { useLastLook } from './useLastLook';

export type QrPointsPageState = ReturnType<typeof useQrPointsPageState>;

export function useQrPointsPageState() {
  const list = useQrPoints();
  const store = useStoreAddress();
  const canManage = useCan('BRANCH_SETTINGS_EDIT');
  const marks = useNfcTagMarks();
  const [filter, setFilter] = useState<QrPointFilter>('ALL');
  const changes = usePointChanges(list.refetch);
  const lastLook = useLastLook();
  useEffect(() => void hydrateNfcTagMarks(), []);

  // The link carries the point's id, not its table, so a printed code stays valid when the point
  // moves.
  const urlOf = ({ id }: QrPoint) =>
    qrPermalinkUrl(id, { slug: store.slug, configuredOrigin: env.storefrontOrigin });

  function statusOf(point: QrPoint) {
    // For a point 'p1', a mark ending in '/q/p1' is compared with itself until the address is
    // known, so its link can't differ. Any other mark is held against the link as built now.
    const mark = marks[point.id];
    // Nobody can say that a link to this very point is outdated before the store's address is known.
    const trusted = !store.isKnown && mark?.url.endsWith(`/q/${point.id}`) ? mark.url : null;
    return nfcTagStatus(mark, trusted ?? urlOf(point));
  }

  const targetOf = (point: QrPoint): NfcWriteTarget => ({
    id: point.id,
    name: qrPointName(point),
    url: urlOf(point),
    locationId: point.locationId,
  });

  // An empty list stands in until the points are read, so all that is derived below works while
  // loading.
  const points = sortQrPoints(list.data ?? []);
  const stateOf = (point: QrPoint) => statusOf(point).state;
  const visible = filterQrPoints(points, filter, stateOf);
  // The summary counts all points, while targets come from the visible ones: a filter also narrows
  // what is printed or written.
  return {
    query: {
      ...list,
      // Has to come after the spread to replace the list's own refetch. The promise is the list's
      // alone; the store's retry is not awaited.
      refetch(options?: { cancelRefetch?: boolean }) {
        if (store.isAllowed) store.retry();
        return list.refetch(options);
      },
    },
    canManage,
    /** Codes and tags wait for the store's address: with another one they would be wrong for good. */
    address: {
      isReady: !store.isAllowed || store.isKnown,
      isFailed: store.isFailed,
      /** The codes of people who may not see the store lead to our own address, which works, too. */
      isGeneral: !store.isAllowed,
      retry: store.retry,
    },
    points,
    filter,
    setFilter,
    urlOf,
    statusOf,
    targetOf,
    summary: summarizeQrPoints(points, stateOf),
    visible,
    targets: deployableQrPoints(visible).map(targetOf),
    ...changes,
    ...lastLook,
  };
}

/** The changes are done once the list shows them, and tell of a failure themselves. */
function usePointChanges(readList: () => Promise<unknown>) {
  const { mutateAsync: update } = useUpdateQrPoint();
  const { run, isRunning } = useOneAtATime();

  // Resolves to whether the update went through and doesn't reject when it fails, so callers need
  // no catch for that.
  async function change(id: string, input: { isActive: boolean } | { tableId: string }) {
    try {
      await update({ id, input });
    } catch (error) {
      showErrorToast(error);
      return false;
    }
    // Awaited, so a move counts as running until the list has been read again.
    await readList();
    return true;
  }

  return {
    isMoving: isRunning,
    // The notice of success depends on the result, since a failure has already shown its own.
    async moveToTable(id: string, tableId: string) {
      const isMoved = await run(() => change(id, { tableId }));
      if (isMoved) {
        addToast({ title: 'Listo: el código ahora es de esa mesa', color: 'success' });
      }
    },
    // Doesn't go through run, so isMoving tells of moves alone.
    setActive: (id: string, isActive: boolean) => change(id, { isActive }),
  };
}
