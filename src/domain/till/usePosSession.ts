import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { sessionKeys } from '@/core/cache/queryKeys';
import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { errorText } from '@/core/errors/errorText';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useLasts } from '@/core/timing/useLasts';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { tellOfClosedTill } from './closings';
import { type SkippedCount, useOpenSession } from './useOpenSession';

/** Sales no longer wait for a service that takes four seconds to answer, but without a till there are none. */
const SLOWEST_MS = 10_000;

/** The till that this device sells on, kept in step with the server, and the way to open one. */
export function usePosSession() {
  const branchId = useCurrentBranchId();
  const { data: answer, isLoading, isLoadingError, refetch } = useActiveSession(branchId);
  const { activeSession, lastClosedSession, setActiveSession, setLastClosedSession } =
    useSessionStore();
  const opening = useOpenSession();
  const client = useQueryClient();
  const isSkipRefused = isApprovalRequiredError(opening.error);
  // A till that the device remembers shows at once.
  const isWaiting = isLoading && !activeSession;
  const isOnline = useIsOnline();
  const { isOffline } = useOfflineStatus();
  const isLong = useLasts(isWaiting, SLOWEST_MS);
  // A slow line is no reason to send anybody away.
  const isInVain = useWaitsInVain(isWaiting) && !isOnline && (isOffline || isLong);

  // Without an answer the till stays: the device goes on selling through a lost connection.
  useEffect(() => {
    if (answer === undefined) return;
    const known = useSessionStore.getState().activeSession;
    // A till of another branch was left behind by the change of branch: it isn't closed.
    const isOther = known?.locationId === branchId && known.id !== answer?.id;
    if (isOther) tellOfClosedTill(client, known.id, answer);
    setActiveSession(answer);
  }, [client, branchId, answer, setActiveSession]);

  return {
    session: activeSession,
    /** Nothing is known yet. */
    isLoading: isWaiting && !isInVain,
    /** The service doesn't tell whether a till is open, so nobody can open one. */
    isUnknown: !activeSession && (isInVain || isLoadingError),
    async lookAgain() {
      // A reading that gets no answer would only be waited for once more.
      await client.cancelQueries({ queryKey: sessionKeys.active(branchId), exact: true });
      void refetch();
    },
    openSession: (openingFloat: number, skipped?: SkippedCount | null) =>
      opening.mutate({ openingFloat, skipped }),
    isOpening: opening.isPending,
    openErrorMessage: opening.error && errorText(opening.error, { form: 'sentences', log: false }),
    /** The server no longer takes the approval that this one came with. */
    refusedSkip: isSkipRefused ? opening.variables?.skipped : null,
    /** For whoever went elsewhere meanwhile, perhaps to do what was missing. */
    forgetRefusal: () => {
      if (opening.isError && !isSkipRefused) opening.reset();
    },
    lastClosedSession,
    dismissClosed: () => setLastClosedSession(null),
  };
}
