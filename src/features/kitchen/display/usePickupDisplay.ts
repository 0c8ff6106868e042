import { useEffect } from 'react';
import { KDS_POLL_INTERVAL_MS } from '@/core/config/constants';
import { onServiceClock } from '@/core/dates/serviceClock';
import {
  useKdsDisplayToken,
  useKdsPublicBranding,
  useKdsPublicCustomerBoard,
} from '@/domain/kitchen/screens/kdsDisplayQueries';
import { useLastError } from '../useLastError';
import { useScreenFocused } from '../useScreenFocused';
import { kdsDisplayErrorStatus } from './kdsDisplayErrorCopy';
import { useDisplayRealtime } from './useDisplayRealtime';

const LIVE_POLL_MS = 30_000;
/** Guests needn't hear of a reading that went missing, nor of a link that is being renewed. */
const OUTAGE_MS = 45_000;

/** The orders of a station for those who wait for them. Once read they stay, whatever becomes of the line. */
export function usePickupDisplay(screenId: string) {
  const isShown = useScreenFocused();
  const link = useKdsDisplayToken(screenId);
  const token = link.data ?? '';
  const { live } = useDisplayRealtime({
    screenId,
    displayToken: isShown ? token : '',
    onRefused: link.refetch,
  });
  const { data: branding } = useKdsPublicBranding(screenId, token);
  const board = useKdsPublicCustomerBoard(screenId, token, {
    refetchInterval: isShown && (live ? LIVE_POLL_MS : KDS_POLL_INTERVAL_MS),
  });
  useRenewedToken(board, link.refetch);

  const linkError = useLastError(screenId, link);
  const boardError = useLastError(screenId, board);
  const status = boardError && kdsDisplayErrorStatus(boardError);
  // Nobody calls the orders of a station that was switched off.
  const shown = status === 404 ? undefined : board.data;
  const isLong = !shown || board.errorUpdatedAt - board.dataUpdatedAt > OUTAGE_MS;
  const preparing = shown?.preparing ?? [];
  const ready = shown?.ready ?? [];
  return {
    branding,
    live,
    preparing,
    ready,
    isEmpty: preparing.length + ready.length === 0,
    isLoading: (link.isLoading && !linkError) || (board.isLoading && !boardError),
    isError: boardError !== null && !shown,
    linkError: linkError !== null && !token,
    outage:
      boardError && isLong
        ? { status, since: shown ? onServiceClock(board.dataUpdatedAt) : null }
        : null,
    refetch: () => void (token ? board.refetch() : link.refetch()),
  };
}

type Board = ReturnType<typeof useKdsPublicCustomerBoard>;

/** A renewed link closes the displays that hold the old token, and this one may ask for the new one. */
function useRenewedToken({ error, errorUpdatedAt }: Board, renew: () => Promise<unknown>) {
  const isRefused = [401, 403].includes(kdsDisplayErrorStatus(error) ?? 0);
  const refusedAt = isRefused ? errorUpdatedAt : null;
  useEffect(() => {
    if (refusedAt !== null) void renew();
  }, [refusedAt, renew]);
}
