import { useUnreadSince } from '@/core/cache/useUnreadSince';
import { groupByOrder } from '@/domain/kitchen/screens/groupByOrder';
import { useKdsBoard } from '@/domain/kitchen/screens/kdsBoardQueries';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { useLastError } from '../useLastError';
import { useScreenFocused } from '../useScreenFocused';

const NO_ORDERS: KdsOrder[] = [];

/** The tickets of a station. Once read they stay, whatever becomes of the line. */
export function useTickets(screenId: string) {
  const isFocused = useScreenFocused();
  const board = useKdsBoard(screenId, isFocused, groupByOrder);
  const error = useLastError(screenId, board);
  const unreadSince = useUnreadSince(board);
  const isRead = board.data !== undefined;
  return {
    orders: board.data ?? NO_ORDERS,
    error,
    isLoading: board.isLoading && !error,
    hasFailed: !isRead && error !== null,
    /** When the server last answered, while it doesn't. Cooks hear of it at the first failure. */
    outdatedSince:
      isRead && (board.isError || board.failureCount > 0) ? board.dataUpdatedAt : unreadSince,
    refetch: board.refetch,
  };
}
