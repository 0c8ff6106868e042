/*
 * Reads and changes the payment methods of the business through React Query. Lists are cached by
 * branch below one common key, with an 'all' entry when no branch is given, and each write runs
 * `refreshPaymentMethods` once it succeeds. Creating also goes by the 'all' list, to tell whether
 * a request that seemed to fail was carried out all the same.
 */
import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import { paymentMethodKeys } from '@/core/cache/queryKeys';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { holdsFields } from '@/core/writes/holdsFields';
import { refreshPaymentMethods } from './refreshPaymentMethods';
import type { PosPaymentMethod } from './types';

const METHODS_FRESH_MS = 10 * 60_000;

const methodPath = (id: string) => `pos-payment-methods/${encodeURIComponent(id)}`;

const methodsQuery = (branchId?: string) =>
  queryOptions({
    queryKey: [...paymentMethodKeys.all, 'catalog', branchId ?? 'all'],
    queryFn: async ({ signal }) => {
      const searchParams = branchId ? { locationId: branchId } : undefined;
      const answer = await apiClient
        .get('pos-payment-methods', { searchParams, signal })
        .json<{ items?: PosPaymentMethod[] }>();
      return answer.items ?? [];
    },
    staleTime: METHODS_FRESH_MS,
  });

/** Every payment method of the business, also the inactive ones. */
export const usePosPaymentMethods = (enabled = true, branchId?: string) =>
  useQuery({ ...methodsQuery(branchId), enabled });

const createMutation = mutationOptions({
  mutationFn(method: Omit<PosPaymentMethod, 'id'>, { client }) {
    // Read before the request goes out, so that a method which the server adds now can't be in it.
    const known = client.getQueryData(methodsQuery().queryKey);
    // Without a cached list nothing counts as new, since an older method with the same fields
    // could be taken for this one. An empty list, though, makes anything new.
    const isNew = ({ id }: PosPaymentMethod) => known?.every((one) => one.id !== id) ?? false;
    return doneDespiteError(
      apiClient.post('pos-payment-methods', { json: method }).json<PosPaymentMethod>(),
      async () => {
        // The cached list may count as fresh for ten minutes, so `staleTime: 0` forces a real
        // request.
        const methods = await client.fetchQuery({ ...methodsQuery(), staleTime: 0, retry: false });
        return methods.find((one) => isNew(one) && holdsFields(one, method)) ?? null;
      },
    );
  },
  onSuccess: refreshPaymentMethods,
});

export const useCreatePosPaymentMethod = () => useMutation(createMutation);

const updateMutation = mutationOptions({
  // The id goes into the path only, and the body holds just the changed fields.
  mutationFn: ({ id, ...changes }: Partial<PosPaymentMethod> & { id: string }) =>
    apiClient.patch(methodPath(id), { json: changes }).json<PosPaymentMethod>(),
  onSuccess: refreshPaymentMethods,
});

export const useUpdatePosPaymentMethod = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(methodPath(id)),
  onSuccess: refreshPaymentMethods,
});

export const useDeletePosPaymentMethod = () => useMutation(deleteMutation);
