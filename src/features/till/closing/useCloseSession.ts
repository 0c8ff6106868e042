import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { sessionKeys } from '@/core/cache/queryKeys';
import { extractErrorCode, isExplained } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { takeStep } from '@/core/writes/takeStep';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { isActiveBranch, rememberActiveTill, TILL_NOTICE } from '@/domain/till/activeTill';
import {
  type BeforeClosing,
  CLOSING_TILL,
  type Closing,
  endOnDevice,
  saleOf,
  tellHowClosed,
  tellOnceRead,
  tellToSetAside,
} from '@/domain/till/closings';
import { fetchClosedSession } from '@/domain/till/tillQueries';
import { endsCart } from './endsCart';

/** Answers how the till came out, or null when it is closed and nobody could read how. */
const close = ({ sessionId, dto }: Closing): Promise<PosSession | null> =>
  takeStep({
    send: () =>
      apiClient
        .post(`pos-sessions/${encodeURIComponent(sessionId)}/close`, { json: dto })
        .json<PosSession>(),
    isEcho: (refusal) => isClosedBy(refusal) || !isExplained(refusal),
    read(failure) {
      const closed = fetchClosedSession(sessionId);
      // That it is closed needs no second witness.
      return isClosedBy(failure) ? closed.catch(() => null) : closed;
    },
  }).catch((error: unknown) => {
    if (isClosedBy(error)) return null;
    throw error;
  });

const isClosedBy = (error: unknown) => extractErrorCode(error) === 'POS_SESSION_NOT_OPEN';

/** The till that this device sells on, if it is the one. */
function ownTill(sessionId: string): PosSession | null {
  const { activeSession } = useSessionStore.getState();
  return activeSession?.id === sessionId ? activeSession : null;
}

function beforeClosing(client: QueryClient, sessionId: string): BeforeClosing {
  const own = ownTill(sessionId);
  const cart = useActiveOrderStore.getState();
  const userId = useCurrentUserStore.getState().user?.id;
  const ends = own && endsCart(cart, userId, knownBranchSettings(client, own.locationId));
  return { own, cart: ends ? saleOf(cart) : null };
}

const closeMutation = mutationOptions({
  mutationKey: CLOSING_TILL,
  // When its answer is lost, an outage may go on for longer than the cache remembers by itself.
  gcTime: Number.POSITIVE_INFINITY,
  mutationFn: close,
  // By the time the answer comes, the live link may have emptied the store.
  onMutate: ({ sessionId }: Closing, { client }) => beforeClosing(client, sessionId),
  async onSuccess(closed, closing, before, { client }) {
    const { own } = before;
    if (closed) endOnDevice(closing, closed, before);
    if (own) await rememberActiveTill(client, own.locationId, null);
    void client.invalidateQueries({ queryKey: sessionKeys.all });
    if (!closed) return void tellOnceRead(client, closing, before);
    tellHowClosed(closing, closed);
    tellToSetAside(closing);
  },
  onError(error, closing, before, { client }) {
    const own = before?.own;
    // The live link knows more than the answer that was lost.
    const isClosed = own && isActiveBranch(own.locationId) && !ownTill(own.id);
    if (isClosed) void tellOnceRead(client, closing, before);
    else addToast({ ...errorToast(error), dedupeKey: TILL_NOTICE });
  },
});

export const useCloseSession = () => useMutation(closeMutation);
