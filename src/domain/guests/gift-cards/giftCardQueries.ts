import {
  keepPreviousData,
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { readAgainIfUnanswered } from '@/core/writes/readAgainIfUnanswered';
import type { ServerAmount } from '@/domain/orders/types';
import type { GiftCard, GiftCardLiability } from './giftCard';

const CARDS_FRESH_MS = 15_000;
const LIABILITY_FRESH_MS = 30_000;

type GiftCardFilters = { page?: number; limit?: number };

export const gcKeys = {
  all: ['gift-card'],
  list: (params: GiftCardFilters) => ['gift-card', 'list', params],
  liability: () => ['gift-card', 'liability'],
  balance: (code: string) => ['gift-card', 'balance', code],
} as const;

/** Codes are typed by hand, and must stay one part of the path. */
const cardPath = (code: string, action?: string) =>
  `gift-cards/${encodeURIComponent(code)}${action ? `/${action}` : ''}`;

const cardsQuery = (params: GiftCardFilters) =>
  queryOptions({
    queryKey: gcKeys.list(params),
    queryFn: ({ signal }) =>
      apiClient
        .get('gift-cards', { searchParams: listParams(params), signal })
        .json<PagedList<GiftCard>>(),
    staleTime: CARDS_FRESH_MS,
    placeholderData: keepPreviousData,
  });

export const useGiftCards = (params: GiftCardFilters = {}) => useQuery(cardsQuery(params));

const liabilityQuery = queryOptions({
  queryKey: gcKeys.liability(),
  queryFn: ({ signal }) =>
    apiClient.get('gift-cards/liability', { signal }).json<GiftCardLiability>(),
  staleTime: LIABILITY_FRESH_MS,
});

export const useGiftCardLiability = () => useQuery(liabilityQuery);

/** The card as it is now: money is never charged against a remembered balance. */
export const fetchGiftCardBalance = (code: string, signal?: AbortSignal) =>
  apiClient.get(cardPath(code), { signal }).json<GiftCard>();

/** Asked for anew by every screen that shows it. */
const balanceQuery = (code: string) =>
  queryOptions({
    queryKey: gcKeys.balance(code),
    queryFn: ({ signal }) => fetchGiftCardBalance(code, signal),
    staleTime: 0,
    gcTime: 0,
    retry: false,
  });

export const useGiftCardBalance = (code: string) => useQuery(balanceQuery(code));

type IssuedGiftCard = {
  code: string;
  initialBalance?: ServerAmount;
  expiresAt?: string | null;
};

const issueMutation = mutationOptions({
  mutationFn: (card: { initialBalance: number; expiresAt?: string }) =>
    apiClient.post('gift-cards', { json: card }).json<IssuedGiftCard>(),
  onSuccess(_card, _input, _before, { client }) {
    void client.invalidateQueries({ queryKey: gcKeys.all });
  },
  onError: readAgainIfUnanswered(gcKeys.all),
});

export const useIssueGiftCard = () => useMutation(issueMutation);

const reloadMutation = mutationOptions({
  mutationFn: ({ code, amount }: { code: string; amount: number }) =>
    apiClient.post(cardPath(code, 'reload'), { json: { amount } }),
  onSuccess(_response, _input, _before, { client }) {
    void readAllAgain(client);
  },
  onError: readAgainIfUnanswered(gcKeys.all),
});

export const useReloadGiftCard = () => useMutation(reloadMutation);

const voidMutation = mutationOptions({
  mutationFn: ({ code, reason }: { code: string; reason?: string }) =>
    apiClient.post(cardPath(code, 'void'), { json: { reason } }),
  onSuccess(_response, _input, _before, { client }) {
    void readAllAgain(client);
  },
  onError: readAgainIfUnanswered(gcKeys.all),
});

export const useVoidGiftCard = () => useMutation(voidMutation);

const readAllAgain = (client: QueryClient) =>
  client.invalidateQueries({ queryKey: gcKeys.all, refetchType: 'all' });
