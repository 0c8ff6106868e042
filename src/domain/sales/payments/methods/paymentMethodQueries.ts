import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { paymentMethodKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import type { PosPaymentMethod } from '../types';
import { readMethods } from './readMethods';

const METHODS_FRESH_MS = 10 * 60_000;

export const methodsQuery = (branchId?: string) =>
  queryOptions({
    queryKey: [...paymentMethodKeys.all, 'catalog', branchId ?? 'all'],
    queryFn: async ({ signal }) => {
      const readPage = (page?: number) =>
        apiClient
          .get('pos-payment-methods', { searchParams: { locationId: branchId, page }, signal })
          .json<Partial<PagedList<PosPaymentMethod>>>();
      return (await readMethods(readPage)) ?? [];
    },
    staleTime: METHODS_FRESH_MS,
  });

/** Every payment method of the business, also the inactive ones. */
export const usePosPaymentMethods = (enabled = true, branchId?: string) =>
  useQuery({ ...methodsQuery(branchId), enabled });

export const paymentMethodWrites = recordWrites<PosPaymentMethod, Omit<PosPaymentMethod, 'id'>>({
  path: 'pos-payment-methods',
  list: methodsQuery(),
  knownBy: ['name'],
  families: [],
  // A write lasts until the new methods show, so that nobody charges or edits by the old ones.
  followUp: ({ client }) => client.invalidateQueries({ queryKey: paymentMethodKeys.all }),
});
