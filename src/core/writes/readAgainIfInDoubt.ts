import type { QueryClient, QueryKey } from '@tanstack/react-query';
import { refresh } from '@/core/cache/refresh';
import { mayBeDone } from '@/core/errors/failedWrite';
import { waitForReading } from './waitForReading';

/**
 * The `onError` of writes that the server would do twice. They count as running until the cache shows
 * what became of them, so that nobody repeats one on the strength of old figures.
 */
export const readAgainIfInDoubt =
  (...families: readonly QueryKey[]) =>
  async (
    error: unknown,
    _input: unknown,
    _before: unknown,
    { client }: { client: QueryClient },
  ) => {
    if (!mayBeDone(error)) return;
    const reading = Promise.all(
      families.map((queryKey) => client.invalidateQueries({ queryKey, refetchType: 'all' })),
    );
    await waitForReading(error, reading);
  };

/**
 * The same for writes that may be repeated: without a line, reading goes on for seconds, and people hear of
 * the failure before.
 */
export const refreshIfInDoubt =
  (...families: readonly QueryKey[]) =>
  (error: unknown, _input: unknown, _before: unknown, { client }: { client: QueryClient }) => {
    if (mayBeDone(error)) refresh(client, ...families);
  };
