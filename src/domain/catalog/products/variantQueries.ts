/*
 * Reads a product's variants with what the active branch changes of them, and writes what people
 * change. A read goes from variantsQuery through loadVariants to withBranchPrices, and its result
 * is cached under the product's variantKeys.list. Each write then refreshes that list, the
 * product's detail and the recipes, which familiesOf names together. Products show a price and a
 * sell mode taken from their variants, so they have to follow as well.
 */
import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { productKeys, recipeKeys, variantKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { recordWrites } from '@/core/writes/recordWrites';
import { useCreation } from '@/core/writes/useCreation';
import { productPath } from './productPath';
import { readAllIfGone, refreshProduct } from './productQueries';
import { type DirectPrice, saveFirstVariant } from './saveFirstVariant';
import type { ProductVariant, VariantInput } from './types';
import { withBranchPrices } from './withBranchPrices';

/**
 * withBranchPrices looks up and fills the cache under this same key, so both must change together.
 * Otherwise the general prices it stores while a branch is slow would reach nobody. Without an id,
 * skipToken keeps the query from running.
 */
export const variantsQuery = (productId: string | null | undefined) =>
  queryOptions({
    queryKey: variantKeys.list(productId),
    queryFn: productId
      ? ({ client, signal }) => loadVariants(client, productId, signal)
      : skipToken,
  });

/** The first hundred, in the order in which the terminal offers them. */
export const useVariants = (productId: string | null | undefined, enabled = true) =>
  useQuery({ ...variantsQuery(productId), enabled });

async function loadVariants(client: QueryClient, productId: string, signal: AbortSignal) {
  const path = productPath(productId, 'variants');
  // Passed on without await, so that the question about several branches runs alongside this read
  // instead of after it.
  const reading = fetchAllPages<ProductVariant>(path, {}, signal, { atMost: 100 });
  return withBranchPrices(client, productId, reading, signal);
}

/** Recipes show the margin. */
const familiesOf = (productId: string) => [
  variantKeys.list(productId),
  productKeys.detail(productId),
  recipeKeys.all,
];

const variantWrites = (productId: string) =>
  recordWrites<ProductVariant, VariantInput>({
    path: productPath(productId, 'variants'),
    list: variantsQuery(productId),
    knownBy: ['name'],
    families: familiesOf(productId),
    // Products show the price and the sell mode of their variants.
    followUp: async ({ client }) => refreshProduct(client, productId),
  });

export const useCreateVariant = (productId: string) => useCreation(variantWrites(productId).create);

export const useUpdateVariant = (productId: string) => useMutation(variantWrites(productId).change);

export const useDeleteVariant = (productId: string) => useMutation(variantWrites(productId).remove);

const firstVariantMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (input: DirectPrice) => saveFirstVariant(productId, input),
    // The mutation goes through saveFirstVariant instead of recordWrites, so it has to do both
    // refreshes itself.
    onSuccess(_variant, _input, _before, { client }) {
      refresh(client, ...familiesOf(productId));
      refreshProduct(client, productId);
    },
    onError: readAllIfGone,
  });

/** Sets the price and the sell mode of a plain product. */
export const useSaveFirstVariant = (productId: string) =>
  useMutation(firstVariantMutation(productId));

export const useReorderVariants = (productId: string) =>
  useMutation(
    reorderMutation<ProductVariant>({
      list: variantKeys.list(productId),
      // Each place is a PATCH of one variant. The product lists are added to the families because
      // nothing here calls refreshProduct.
      savePlace: (id, place) =>
        apiClient.patch(productPath(productId, 'variants', id), { json: place }),
      families: [...familiesOf(productId), productKeys.lists()],
    }),
  );
