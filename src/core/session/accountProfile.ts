/*
 * Loads the person's account under one shared cache key, and keeps asking while its list of
 * businesses is empty.
 */
import { useQuery } from '@tanstack/react-query';
import { accountApi } from '@/core/api/accountApi';

export const accountKeys = { me: ['account', 'me'] } as const;

/** Somebody waits there until the owner lets them in. */
const EMPTY_POLL_MS = 10_000;

export const useAccountMe = (enabled: boolean) =>
  useQuery({
    queryKey: accountKeys.me,
    queryFn: ({ signal }) => accountApi.me(signal),
    staleTime: 30_000,
    // Before the first answer the length is undefined, not 0, so polling waits for a loaded list.
    refetchInterval: ({ state }) => state.data?.businesses.length === 0 && EMPTY_POLL_MS,
    enabled,
  });
