import {
  partialMatchKey,
  type Query,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { isServiceReachable, REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { isTimeout } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { OPTION_FAMILIES } from '@/core/cache/queryKeys';
import { readInTime } from '@/core/cache/readInTime';
import { refresh } from '@/core/cache/refresh';
import { leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { keepBranchFor } from '@/core/session/changeBranch';
import { lookOnceBack } from './lookLater';

/* What follows a write that may be done although it failed: its answer was lost, or the server stumbled. */

/** Several steps of one write ask about the same failure, and people wait for each. */
const asked = new WeakMap<Error, Promise<boolean>>();

/**
 * Whether the service may tell what became of a failed write. While it is silent, each further request
 * would keep people waiting for as long as the write has.
 */
export async function isWorthAsking(failure: unknown): Promise<boolean> {
  if (!isTimeout(failure)) return true;
  const answer = asked.get(failure) ?? isServiceReachable(REACHABLE_SOON_MS);
  asked.set(failure, answer);
  return answer;
}

/**
 * For writes that may be done twice, such as a change to given values: one lost answer shows nowhere, nor does a
 * single stumble of the server. Both sendings go to the same branch.
 */
export const sendAgainIfInDoubt = <Answer>(send: () => Promise<Answer>): Promise<Answer> =>
  keepBranchFor(
    send().catch(async (error) => {
      if (mayBeDone(error) && (await isWorthAsking(error))) return send();
      throw error;
    }),
  ).catch((error) => {
    if (mayBeDone(error)) void showWhatIsThere(error);
    throw leaveOpen(error);
  });

/** People are told to look before they repeat it. While nothing answers, reading would only stand in their way. */
async function showWhatIsThere(failure: unknown) {
  const show = () => void queryClient.invalidateQueries({ predicate: isForPeople });
  if (await isWorthAsking(failure)) return show();
  lookOnceBack('screens after a silence', async () => {
    if (!(await isServiceReachable())) throw failure;
    return show;
  });
}

/** A till also holds the options of the whole menu, and would ask for each dish anew. */
const isForPeople = (query: Query) =>
  query.isActive() || !OPTION_FAMILIES.some((family) => partialMatchKey(query.queryKey, family));

/**
 * Has a write last until the screen shows what became of it. Where nothing answers, people hear of its
 * failure before, and what they do next has to be safe without the reading, which goes on.
 */
export async function waitForReading(failure: unknown, reading: Promise<unknown>): Promise<void> {
  if (!(await isWorthAsking(failure))) return;
  await readInTime(reading).catch(() => undefined);
}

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
