import type { QueryClient, QueryKey } from '@tanstack/react-query';

/** Reads the families again where a screen shows them. Nobody waits for it: the caller's write is done. */
export function refresh(client: QueryClient, ...families: readonly QueryKey[]) {
  for (const queryKey of families) void client.invalidateQueries({ queryKey });
}

/** The `onSuccess` of writes that only have to show. */
export const refreshOnSuccess =
  (...families: readonly QueryKey[]) =>
  (_answer: unknown, _input: unknown, _before: unknown, { client }: { client: QueryClient }) =>
    refresh(client, ...families);
