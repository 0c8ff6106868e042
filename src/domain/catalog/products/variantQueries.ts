import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import type { PagedList } from '@/core/cache/pagedList';
import { productKeys, variantKeys } from '@/core/cache/queryKeys';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { createOnce } from '@/core/writes/createOnce';
import { productPath } from './productPath';
import { type DirectPrice, saveFirstVariant } from './saveFirstVariant';
import type { ProductVariant, VariantInput } from './types';

export const variantsQuery = (productId: string | null | undefined) =>
  queryOptions({
    queryKey: variantKeys.list(productId),
    queryFn: productId ? ({ signal }) => loadVariants(productId, signal) : skipToken,
  });

/** The first hundred, in the order in which the terminal offers them. */
export const useVariants = (productId: string | null | undefined, enabled = true) =>
  useQuery({ ...variantsQuery(productId), enabled });

async function loadVariants(productId: string, signal: AbortSignal) {
  const { items } = await apiClient
    .get(productPath(productId, 'variants'), { searchParams: { limit: 100 }, signal })
    .json<PagedList<ProductVariant>>();
  return items;
}

/** Products show the price and the sell mode of their variants. */
const familiesOf = (productId: string) => [
  variantKeys.list(productId),
  productKeys.lists(),
  productKeys.detail(productId),
];

const changeVariant = (productId: string, id: string, input: Partial<VariantInput>) =>
  apiClient.patch(productPath(productId, 'variants', id), { json: input }).json<ProductVariant>();

const createMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (input: VariantInput, { client }) =>
      createOnce<ProductVariant>({
        client,
        list: variantKeys.list(productId),
        fields: { name: input.name },
        create: () =>
          apiClient
            .post(productPath(productId, 'variants'), { json: input })
            .json<ProductVariant>(),
        change: (id) => changeVariant(productId, id, input),
      }),
    // Also after a refusal: sent twice over a bad line, the variant's own code counts as taken.
    onSettled: (_variant, _error, _input, _memory, { client }) =>
      refresh(client, ...familiesOf(productId)),
  });

export const useCreateVariant = (productId: string) => useMutation(createMutation(productId));

const updateMutation = (productId: string) =>
  mutationOptions({
    mutationFn: ({ id, input }: { id: string; input: Partial<VariantInput> }) =>
      changeVariant(productId, id, input),
    onSuccess: refreshOnSuccess(...familiesOf(productId)),
  });

export const useUpdateVariant = (productId: string) => useMutation(updateMutation(productId));

const firstVariantMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (input: DirectPrice) => saveFirstVariant(productId, input),
    onSuccess: refreshOnSuccess(...familiesOf(productId)),
  });

/** Sets the price and the sell mode of a plain product. */
export const useSaveFirstVariant = (productId: string) =>
  useMutation(firstVariantMutation(productId));

const deleteMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (id: string) => deleteRecord(productPath(productId, 'variants', id)),
    onSuccess: refreshOnSuccess(...familiesOf(productId)),
  });

export const useDeleteVariant = (productId: string) => useMutation(deleteMutation(productId));

export const useReorderVariants = (productId: string) =>
  useMutation(
    reorderMutation<ProductVariant>({
      list: variantKeys.list(productId),
      savePlace: (id, place) =>
        apiClient.patch(productPath(productId, 'variants', id), { json: place }),
      families: familiesOf(productId),
    }),
  );
