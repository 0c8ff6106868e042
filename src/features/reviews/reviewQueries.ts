import {
  infiniteQueryOptions,
  mutationOptions,
  useInfiniteQuery,
  useMutation,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { findInPages, loadsOn } from '@/core/cache/pages';
import { reviewKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { changeFields } from '@/core/writes/changeFields';
import { LIST_PAGE_LIMIT } from '@/ui';
import type { StoreReview } from './reviews';

const REVIEWS_FRESH_MS = 15_000;

type ReviewFilters = { published?: boolean };

async function fetchReviews(
  filters: ReviewFilters,
  page: number,
  signal?: AbortSignal,
): Promise<PagedList<StoreReview>> {
  const start = (page - 1) * LIST_PAGE_LIMIT;
  const items: StoreReview[] = [];
  // The service may give fewer at a time than it was asked for, and doesn't say how many.
  for (;;) {
    const limit = LIST_PAGE_LIMIT - items.length;
    const offset = start + items.length || null;
    const answer = await apiClient
      .get('reviews', { searchParams: listParams({ ...filters, limit, offset }), signal })
      .json<{ items: StoreReview[]; total?: number }>();
    // A service that knows no offset answers the whole list each time.
    const isRepeated = items.length > 0 && items[0]?.id === answer.items[0]?.id;
    if (!isRepeated) items.push(...answer.items);
    const { total = Number.POSITIVE_INFINITY } = answer;
    const isFull = items.length >= LIST_PAGE_LIMIT || start + items.length >= total;
    if (isFull || isRepeated || !answer.items.length) {
      // Without a total, which then reads 0, only a full page may have others behind it.
      const mayGoOn = answer.total === undefined && items.length === LIST_PAGE_LIMIT;
      const totalPages = mayGoOn ? page + 1 : undefined;
      return {
        items,
        meta: { page, limit: LIST_PAGE_LIMIT, total: answer.total ?? 0, totalPages },
      };
    }
  }
}

const reviewsQuery = (filters: ReviewFilters) =>
  infiniteQueryOptions({
    queryKey: reviewKeys.list(filters),
    ...loadsOn((page, signal) => fetchReviews(filters, page, signal)),
    staleTime: REVIEWS_FRESH_MS,
  });

/** The latest first. */
export const useAdminReviews = (filters: ReviewFilters) => useInfiniteQuery(reviewsQuery(filters));

type Moderation = Pick<StoreReview, 'id' | 'isPublished'>;

/** The server has no address for a single one. */
const readReview = async (id: string) =>
  (await findInPages(
    (page) => fetchReviews({}, page),
    (review) => review.id === id,
  )) ?? undefined;

const moderation = mutationOptions({
  mutationFn: ({ id, isPublished }: Moderation) =>
    changeFields<StoreReview>(
      `reviews/${encodeURIComponent(id)}`,
      { isPublished },
      { read: () => readReview(id) },
    ),
  onSuccess(review, input, before, context) {
    addToast({
      title: review.isPublished ? 'Reseña publicada' : 'Reseña despublicada',
      color: 'success',
    });
    refreshOnSuccess(reviewKeys.all)(review, input, before, context);
  },
  onError: showErrorToast,
});

/** Shows a review in the online store, or takes it off. */
export const useModerateReview = () => useMutation(moderation);
