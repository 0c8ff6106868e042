import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { branchPriceKeys, productKeys, variantKeys } from '@/core/cache/queryKeys';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { changeFields } from '@/core/writes/changeFields';
import { productPath } from './productPath';
import { refreshProduct } from './productQueries';
import type { VariantBranchPrice } from './types';

const pricesPath = (productId: string, variantId: string) =>
  productPath(productId, 'variants', variantId, 'branch-prices');

export const branchPricesQuery = (productId: string, variantId: string) =>
  queryOptions({
    queryKey: branchPriceKeys.list(variantId),
    queryFn:
      productId && variantId
        ? ({ signal }) =>
            apiClient.get(pricesPath(productId, variantId), { signal }).json<VariantBranchPrice[]>()
        : skipToken,
  });

/** Only of the branches that differ from the general price. */
export const useBranchPrices = (productId: string, variantId: string, enabled = true) =>
  useQuery({ ...branchPricesQuery(productId, variantId), enabled });

type BranchPriceInput = Omit<VariantBranchPrice, 'id' | 'price'> & { price: number | null };

const upsertMutation = (productId: string, variantId: string) =>
  mutationOptions({
    mutationFn(price: BranchPriceInput) {
      const path = pricesPath(productId, variantId);
      return changeFields<VariantBranchPrice>(`${path}/${price.locationId}`, price, {
        read: async () =>
          (await apiClient.get(path).json<VariantBranchPrice[]>()).find(
            ({ locationId }) => locationId === price.locationId,
          ),
        send: (fields) => apiClient.post(path, { json: { ...price, ...fields } }).json(),
      });
    },
    onSuccess(_price, _input, _before, { client }) {
      // The terminal sells at it from now on.
      refresh(client, variantKeys.list(productId), productKeys.detail(productId));
      refreshProduct(client, productId);
      // Counts as running until the new price shows, or its form would offer to save it again.
      return client.invalidateQueries({ queryKey: branchPriceKeys.list(variantId) });
    },
  });

/** Sets what one branch changes, in place of what it changed before. */
export const useUpsertBranchPrice = (productId: string, variantId: string) =>
  useMutation(upsertMutation(productId, variantId));

/* The rest of what the service offers here. No screen uses it yet. */

const deleteMutation = (variantId: string) =>
  mutationOptions({
    mutationFn: (id: string) => apiClient.delete(`product-branch-prices/${encodeURIComponent(id)}`),
    onSuccess: refreshOnSuccess(branchPriceKeys.list(variantId)),
  });

export const useDeleteBranchPrice = (variantId: string) => useMutation(deleteMutation(variantId));
