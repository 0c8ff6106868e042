/*
 * Turns issuing, reloading and voiding a card into React Query mutations. The first two leave it
 * to issueOnce and reloadOnce to avoid doing a write twice, while voiding goes through takeStep,
 * which can read the card and see whether it is VOID. They share one pair of handlers, so lists,
 * details, balances and the liability are read again after success and failure alike.
 */
import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { mayBeDone } from '@/core/errors/failedWrite';
import { waitForReading } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import { cardPath, fetchGiftCardBalance, gcKeys } from './giftCardQueries';
import { issueOnce } from './issueOnce';
import { reloadOnce } from './reloadOnce';

/**
 * By default only queries in use are fetched again; 'all' includes those that no mounted screen is
 * using.
 */
const readAllAgain = (client: QueryClient) =>
  client.invalidateQueries({ queryKey: gcKeys.all, refetchType: 'all' });

/** What shows the cards follows each write, also one that may be done. */
const FOLLOWED = {
  onSuccess(_answer: unknown, _input: unknown, _before: unknown, { client }: Context) {
    // Not awaited, since React Query would otherwise keep the mutation pending until the cards
    // have been read.
    void readAllAgain(client);
  },
  async onError(error: unknown, _input: unknown, _before: unknown, { client }: Context) {
    const reading = readAllAgain(client);
    // The card is no longer what the screen shows: the reason must not go with its buttons.
    if (!mayBeDone(error)) await waitForReading(error, reading);
  },
};

type Context = { client: QueryClient };

const issueMutation = mutationOptions({ mutationFn: issueOnce, ...FOLLOWED });

export const useIssueGiftCard = () => useMutation(issueMutation);

const reloadMutation = mutationOptions({ mutationFn: reloadOnce, ...FOLLOWED });

export const useReloadGiftCard = () => useMutation(reloadMutation);

const voidMutation = mutationOptions({
  mutationFn: ({ code, reason }: { code: string; reason?: string }) =>
    takeStep({
      send: () => apiClient.post(cardPath(code, 'void'), { json: { reason } }).json<unknown>(),
      read: () => fetchGiftCardBalance(code),
      isDone: ({ status }) => status === 'VOID',
    }),
  ...FOLLOWED,
});

export const useVoidGiftCard = () => useMutation(voidMutation);
