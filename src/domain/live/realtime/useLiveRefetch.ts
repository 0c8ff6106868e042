import type { Query } from '@tanstack/react-query';
import { useLink } from './linkState';

const RETRY_MS = 10_000;

/**
 * Options of a query that events keep up to date. While none can come, and after a failure, it is read
 * by the clock; and at once when people come back to the app, which may have slept through some.
 */
export function useLiveRefetch() {
  const isDown = useLink((link) => link.isDown);
  return {
    refetchInterval: ({ state }: Pick<Query, 'state'>) =>
      (isDown || state.errorUpdatedAt > state.dataUpdatedAt) && RETRY_MS,
    refetchOnWindowFocus: 'always',
  } as const;
}
