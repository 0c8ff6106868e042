import { useUnreadSince } from '@/core/cache/useUnreadSince';
import { onServiceClock } from '@/core/dates/serviceClock';
import { groupByOrder } from '@/domain/kitchen/screens/groupByOrder';
import { kdsBoardQuery, useKdsBoard } from '@/domain/kitchen/screens/kdsBoardQueries';
import { ticketsInTurn, useLaterDishes } from '@/domain/kitchen/screens/laterDishes';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { useLastError } from '../useLastError';
import { useScreenFocused } from '../useScreenFocused';

const NO_ORDERS: KdsOrder[] = [];

/** The tickets of a station. Once read they stay, whatever becomes of the line. */
export function useTickets(screenId: string) {
  const isFocused = useScreenFocused();
  const board = useKdsBoard(screenId, isFocused, groupByOrder);
  const laterDishes = useLaterDishes();
  const orders = ticketsInTurn(board.data ?? NO_ORDERS, laterDishes);
  const error = useLastError(screenId, board);
  const isUnread = useUnreadSince(kdsBoardQuery(screenId).queryKey) !== null;
  const isRead = board.data !== undefined;
  const hasStumbled = board.isError || board.failureCount > 0;
  // They were on the device when the app was opened.
  const isFromBefore = isRead && !board.isFetched;
  // Those of now may come any moment.
  const isWaiting = isFromBefore && !hasStumbled;
  const isInVain = useWaitsInVain(isWaiting);
  return {
    orders,
    error,
    isLoading: (board.isLoading && !error) || (isWaiting && !isInVain),
    hasFailed: !isRead && error !== null,
    /** When the server last answered, while it doesn't. Cooks hear of it at the first failure. */
    outdatedSince:
      isRead && (isFromBefore || hasStumbled || isUnread)
        ? onServiceClock(board.dataUpdatedAt)
        : null,
    refetch: board.refetch,
  };
}
