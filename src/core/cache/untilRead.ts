import type { Query } from '@tanstack/react-query';
import { mayPassLater } from '@/core/errors/failedWrite';

const RETRY_MS = 10_000;

/** Options of a query that a screen can't do without: after a failure, it is read again by itself. */
export const untilRead = {
  refetchInterval: ({ state }: Pick<Query, 'state'>) =>
    state.error !== null && mayPassLater(state.error) && RETRY_MS,
};
