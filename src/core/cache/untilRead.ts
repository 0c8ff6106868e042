import { onlineManager, type Query } from '@tanstack/react-query';
import { isTimeout } from '@/core/api/timeLimit';
import { mayPassLater } from '@/core/errors/failedWrite';

const RETRY_MS = 10_000;

/** Options of a query that a screen can't do without: after a failure, it is read again by itself. */
export const untilRead = {
  refetchInterval: ({ state }: Pick<Query, 'state'>) =>
    state.error !== null && mayPassLater(state.error) && RETRY_MS,
};

/**
 * The same for whatever a screen has shown before the service stumbled: people would go by old figures. While nothing
 * answers, such readings would only stand in the way of a sale.
 */
export const untilCurrent = {
  refetchInterval: ({ state }: Pick<Query, 'state'>) =>
    state.data !== undefined &&
    onlineManager.isOnline() &&
    !isTimeout(state.error) &&
    untilRead.refetchInterval({ state }),
};
