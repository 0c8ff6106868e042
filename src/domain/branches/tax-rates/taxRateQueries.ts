/*
 * Reads the business's tax rates, looks up a product's own rate and offers the hooks that create
 * and change rates. Reading and writing share one query, so both work on the same cache entry.
 */
import { queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { refreshAccessToken } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { onboardingKeys, taxRateKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import { tenantSettingsQuery } from '../business-settings/tenantSettingsQueries';
import type { TaxRate, TaxRateInput } from './taxRate';

const RATES_FRESH_MS = 5 * 60_000;

const ratesQuery = queryOptions({
  queryKey: taxRateKeys.list(),
  queryFn: ({ signal }) => fetchAllPages<TaxRate>('tax-rates', {}, signal, { atMost: 100 }),
  // Shapes what the hook returns; the cache keeps the whole answer, which is why ownTaxRate takes
  // .items itself.
  select: ({ items }) => items,
  staleTime: RATES_FRESH_MS,
});

export const useTaxRates = (enabled = true) => useQuery({ ...ratesQuery, enabled });

/** In percent. Missing where the usual rate applies, and where the rates haven't been read yet. */
export function ownTaxRate(
  taxRateId: string | null | undefined,
  rates = queryClient.getQueryData(ratesQuery.queryKey)?.items,
): number | undefined {
  const own = rates?.find(({ id }) => id === taxRateId);
  // A text such as "19.00" becomes 19. A rate of 0 comes back as 0, so callers must compare with
  // undefined and not test for truth.
  return own?.isActive ? Number(own.percentage) : undefined;
}

/**
 * The set-up status tells whether there is a default rate, so writes here concern the onboarding
 * keys too.
 */
export const taxRateWrites = recordWrites<TaxRate, TaxRateInput>({
  path: 'tax-rates',
  list: ratesQuery,
  knownBy: ['name'],
  families: [taxRateKeys.all, tenantSettingsQuery.queryKey, onboardingKeys.all],
  // Tills compute with the rate that comes with the session's tokens, also without a network.
  followUp: () => refreshAccessToken(),
});

export const useCreateTaxRate = () => useMutation(taxRateWrites.create);

export const useUpdateTaxRate = () => useMutation(taxRateWrites.change);
