import {
  infiniteQueryOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { findInPages, loadsOn, orWhole } from '@/core/cache/pages';
import { LIST_PAGE_LIMIT } from '@/ui';
import { explainMissingCard } from './explainMissingCard';
import type { GiftCard, GiftCardLiability } from './giftCard';
import { normalizeGiftCardCode } from './normalizeGiftCardCode';

const CARDS_FRESH_MS = 15_000;
const LIABILITY_FRESH_MS = 30_000;

/** Asked for anew by every screen that shows it. */
const NEVER_REMEMBERED = { staleTime: 0, gcTime: 0 } as const;

export const gcKeys = {
  all: ['gift-card'],
  list: () => ['gift-card', 'list'],
  detail: (id: string) => ['gift-card', 'detail', id],
  liability: () => ['gift-card', 'liability'],
  balance: (code: string | null) => ['gift-card', 'balance', code],
} as const;

/** Codes are typed by hand, and must stay one part of the path. */
export const cardPath = (code: string, action?: string) =>
  `gift-cards/${encodeURIComponent(normalizeGiftCardCode(code))}${action ? `/${action}` : ''}`;

const fetchCards = (page: number, signal?: AbortSignal) =>
  apiClient
    .get('gift-cards', { searchParams: { page, limit: LIST_PAGE_LIMIT }, signal })
    .json<PagedList<GiftCard>>();

/** The latest first, whichever end the service's list begins with. */
export async function fetchNewestCards(): Promise<GiftCard[]> {
  const first = orWhole(await fetchCards(1));
  const { items, meta } = first;
  const lastPage = Math.ceil(meta.total / meta.limit);
  const beginsWithOldest = lastPage > 1 && isOlder(items[0], items.at(-1));
  // The last page may hold a single card.
  const pages = beginsWithOldest
    ? await Promise.all([fetchCards(lastPage), lastPage > 2 ? fetchCards(lastPage - 1) : first])
    : [first];
  return pages.flatMap((page) => page.items).sort((a, b) => b.createdAt.localeCompare(a.createdAt));
}

const isOlder = (card?: GiftCard, other?: GiftCard) =>
  card !== undefined && other !== undefined && card.createdAt < other.createdAt;

const cardsQuery = infiniteQueryOptions({
  queryKey: gcKeys.list(),
  ...loadsOn(fetchCards),
  staleTime: CARDS_FRESH_MS,
});

/** The latest first. */
export const useGiftCards = () => useInfiniteQuery(cardsQuery);

/** The server knows single cards by their code alone, so one known by its id is looked for in the list. */
const findCard = (id: string, signal: AbortSignal) =>
  findInPages(
    (page) => fetchCards(page, signal),
    (card) => card.id === id,
  );

const listedCard = (client: QueryClient, id: string) =>
  client
    .getQueryData(cardsQuery.queryKey)
    ?.pages.flatMap(({ items }) => items)
    .find((card) => card.id === id);

const cardQuery = (id: string) =>
  queryOptions({
    queryKey: gcKeys.detail(id),
    queryFn({ client, signal }) {
      const listed = listedCard(client, id);
      return listed ? fetchGiftCardBalance(listed.code, signal) : findCard(id, signal);
    },
    ...NEVER_REMEMBERED,
  });

/** Null when there is no such card. */
export const useGiftCardDetail = (id: string) => useQuery(cardQuery(id));

const liabilityQuery = queryOptions({
  queryKey: gcKeys.liability(),
  queryFn: ({ signal }) =>
    apiClient.get('gift-cards/liability', { signal }).json<GiftCardLiability>(),
  staleTime: LIABILITY_FRESH_MS,
});

export const useGiftCardLiability = () => useQuery(liabilityQuery);

/** The card as it is now: money is never charged against a remembered balance. */
export const fetchGiftCardBalance = (code: string, signal?: AbortSignal) =>
  apiClient.get(cardPath(code), { signal }).json<GiftCard>().catch(explainMissingCard);

const balanceQuery = (code: string | null) =>
  queryOptions({
    queryKey: gcKeys.balance(code),
    queryFn: code ? ({ signal }) => fetchGiftCardBalance(code, signal) : skipToken,
    ...NEVER_REMEMBERED,
    retry: false,
  });

/** Asks for nothing until it has a code. */
export const useGiftCardBalance = (code: string | null) => useQuery(balanceQuery(code));
