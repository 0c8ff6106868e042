import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { reviewKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { changeFields } from '@/core/writes/changeFields';
import { readRows } from '@/core/writes/readRows';
import type { StoreReview } from './reviews';

const REVIEWS_FRESH_MS = 15_000;

type ReviewFilters = { published?: boolean; limit?: number; offset?: number };

type Reviews = {
  items: StoreReview[];
  /** How many there are, listed or not. */
  total?: number;
};

const reviewsQuery = (filters: ReviewFilters) =>
  queryOptions({
    queryKey: reviewKeys.list(filters),
    queryFn: ({ signal }) =>
      apiClient.get('reviews', { searchParams: listParams(filters), signal }).json<Reviews>(),
    staleTime: REVIEWS_FRESH_MS,
  });

export const useAdminReviews = (filters: ReviewFilters) => useQuery(reviewsQuery(filters));

type Moderation = Pick<StoreReview, 'id' | 'isPublished'>;

/** The server has no address for a single one. */
const readLatest = async (id: string) =>
  (await readRows(reviewsQuery({ limit: 100 }))).find((review) => review.id === id);

const moderation = mutationOptions({
  mutationFn: ({ id, isPublished }: Moderation) =>
    changeFields<StoreReview>(
      `reviews/${encodeURIComponent(id)}`,
      { isPublished },
      { read: () => readLatest(id) },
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
