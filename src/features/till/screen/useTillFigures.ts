import { useCan } from '@/core/permissions/grants';
import { useFirstWait } from '@/core/timing/useFirstWait';
import type { PosSession } from '@/domain/open-till/types';
import { useCourierCash } from '@/domain/till/courierCash';
import { inDrawer } from '@/domain/till/expectedCash';
import {
  useSessionExpectedCash,
  useSessionOpenOrders,
  useSessionPaymentBreakdown,
} from '@/domain/till/tillQueries';
import { useUnsentCash } from '@/domain/till/unsentCash';

export function useTillFigures(session: PosSession) {
  const { id: sessionId } = session;
  const canClose = useCan('POS_CLOSE_SESSION');
  const cash = useSessionExpectedCash(sessionId);
  const openOrders = useSessionOpenOrders(sessionId);
  const breakdown = useSessionPaymentBreakdown(canClose ? sessionId : null);
  const { items = [], totalCollected, blind } = breakdown.data ?? {};
  const unsentCash = useUnsentCash(sessionId);
  const couriers = useCourierCash(session);
  const isReading = useFirstWait(cash.isLoading || breakdown.isLoading || couriers.isLoading);
  return {
    /** What stands below them waits for it. */
    isReading,
    cash: cash.data,
    /** Null while nobody knows, or must not. */
    expected: cash.data?.blind ? null : inDrawer(cash.data?.expectedCash, unsentCash),
    unsentCash,
    /** Null while nobody knows. */
    openOrderCount: openOrders.data?.length ?? null,
    /** Who closes tills also sees what they took. */
    canSeeCollected: canClose,
    collected: {
      items,
      /** Null while it isn't known, or must not be. */
      total: blind ? null : (totalCollected ?? null),
      isBlind: blind === true,
      isLoading: breakdown.isLoading,
      isError: breakdown.isError,
    },
    refresh() {
      void cash.refetch();
      void openOrders.refetch();
      if (canClose) void breakdown.refetch();
    },
  };
}

export type TillFigures = Omit<ReturnType<typeof useTillFigures>, 'refresh'>;
