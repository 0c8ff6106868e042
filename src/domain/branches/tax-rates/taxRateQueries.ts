import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient, refreshAccessToken } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { taxRateKeys } from '@/core/cache/queryKeys';
import { isUnanswered } from '@/core/errors/httpStatus';
import { readAgainIfUnanswered } from '@/core/writes/readAgainIfUnanswered';
import type { TaxRate, TaxRateInput } from './taxRate';

const RATES_FRESH_MS = 5 * 60_000;

const readAgain = readAgainIfUnanswered(taxRateKeys.all);

const ratePath = (id: string) => `tax-rates/${encodeURIComponent(id)}`;

const ratesQuery = queryOptions({
  queryKey: taxRateKeys.list(),
  queryFn: ({ signal }) =>
    apiClient
      .get('tax-rates', { searchParams: { limit: '100' }, signal })
      .json<PagedList<TaxRate>>(),
  select: ({ items }) => items,
  staleTime: RATES_FRESH_MS,
});

export const useTaxRates = () => useQuery(ratesQuery);

const rateQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: taxRateKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(ratePath(id), { signal }).json<TaxRate>()
      : skipToken,
    staleTime: RATES_FRESH_MS,
  });

export const useTaxRate = (id: string | null | undefined) => useQuery(rateQuery(id));

const createMutation = mutationOptions({
  mutationFn: (rate: TaxRateInput) => apiClient.post('tax-rates', { json: rate }).json<TaxRate>(),
  onSuccess: (_rate, _input, _before, { client }) => refresh(client),
  onError: refreshIfUnanswered,
});

export const useCreateTaxRate = () => useMutation(createMutation);

const updateMutation = mutationOptions({
  mutationFn: ({ id, input }: { id: string; input: Partial<TaxRateInput> }) =>
    apiClient.patch(ratePath(id), { json: input }).json<TaxRate>(),
  onSuccess: (_rate, _input, _before, { client }) => refresh(client),
  onError: refreshIfUnanswered,
});

export const useUpdateTaxRate = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.delete(ratePath(id)),
  onSuccess: (_answer, _id, _before, { client }) => refresh(client),
  onError: refreshIfUnanswered,
});

export const useDeleteTaxRate = () => useMutation(deleteMutation);

/** Tills compute with the rate that comes with the session's tokens, also without a network. */
async function refresh(client: QueryClient) {
  void client.invalidateQueries({ queryKey: taxRateKeys.all });
  await refreshAccessToken();
}

async function refreshIfUnanswered(...failure: Parameters<typeof readAgain>) {
  await readAgain(...failure);
  if (isUnanswered(failure[0])) await refreshAccessToken();
}
