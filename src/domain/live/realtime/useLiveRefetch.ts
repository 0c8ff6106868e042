import type { Query } from '@tanstack/react-query';
import { useLink } from './linkState';

const RETRY_MS = 10_000;

/**
 * Options of a query that events keep up to date. While none can come, and after a failure, it is read
 * by the clock; and at once when people come back to the app, which may have slept through some.
 */
export function useLiveRefetch() {
  const canHear = useLink((link) => link.state === 'up');
  return {
    refetchInterval: ({ state }: Pick<Query, 'state'>) =>
      (!canHear || state.errorUpdatedAt > state.dataUpdatedAt) && RETRY_MS,
    refetchOnWindowFocus: 'always',
  } as const;
}
