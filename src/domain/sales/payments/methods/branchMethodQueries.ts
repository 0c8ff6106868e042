/*
 * Reads and writes what a branch has settled for its payment methods, under one path and one query
 * per branch. The same query options serve the hook for screens and the reading just before a
 * write. Updates go through changeMethod, and so does a creation that finds a record for its
 * method already there. Every successful write ends in refreshPaymentMethods, which invalidates
 * the payment method queries.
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
import { paymentMethodKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { changeFields } from '@/core/writes/changeFields';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { refreshIfInDoubt } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import type { BranchPaymentMethod } from '../types';
import { refreshPaymentMethods } from './refreshPaymentMethods';

/**
 * Five minutes, or 300,000 ms. An invalidation after a write makes the list stale sooner.
 */
const BRANCH_METHODS_FRESH_MS = 5 * 60_000;

/**
 * Each segment is encoded before joining, so a slash within an id can't add a segment. path('b1',
 * '7') gives locations/b1/payment-methods/7, and without an id it is the whole list.
 */
const path = (branchId: string, ...id: string[]) =>
  ['locations', branchId, 'payment-methods', ...id].map(encodeURIComponent).join('/');

const fetchBranchMethods = (branchId: string, signal?: AbortSignal) =>
  apiClient.get(path(branchId), { signal }).json<BranchPaymentMethod[]>();

/**
 * Without a branch id, skipToken keeps the query from running, as the path would have an empty
 * segment.
 */
export const branchMethodsQuery = (branchId: string) =>
  queryOptions({
    queryKey: paymentMethodKeys.branch(branchId),
    queryFn: branchId ? ({ signal }) => fetchBranchMethods(branchId, signal) : skipToken,
    staleTime: BRANCH_METHODS_FRESH_MS,
  });

/** What the branch has settled for its payment methods. One without a record costs nothing extra. */
export const useBranchPaymentMethods = (branchId: string) => useQuery(branchMethodsQuery(branchId));

/** As they are at this moment, for a write that names more than what was changed. */
export const readBranchPaymentMethods = (client: QueryClient, branchId: string) =>
  readNow(client, branchMethodsQuery(branchId));

type BranchMethodFields = Omit<BranchPaymentMethod, 'id' | 'locationId'>;

type NewBranchMethod = Partial<BranchMethodFields> & Pick<BranchMethodFields, 'posPaymentMethodId'>;

type BranchMethodChanges = Partial<BranchMethodFields> & { id: string };

/**
 * The id goes into the path only and is kept out of the changes.
 */
const changeMethod = (branchId: string, { id, ...changes }: BranchMethodChanges) =>
  changeFields<BranchPaymentMethod>(path(branchId, id), changes, {
    // One record is found by fetching the whole list anew, past the query cache. The result is
    // undefined when the list no longer has it.
    read: async () => (await fetchBranchMethods(branchId)).find((method) => method.id === id),
  });

const createMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (method: NewBranchMethod) =>
      takeStep({
        send: () =>
          apiClient
            .post(path(branchId), { json: { locationId: branchId, ...method } })
            .json<BranchPaymentMethod>(),
        // A branch has one record for each method, whoever's it is.
        async read() {
          // The method's id only serves to find the record. With { posPaymentMethodId: 'm1',
          // isEnabled: false } and a record r1 for m1, the creation becomes a change of r1 to
          // isEnabled false.
          const { posPaymentMethodId, ...changes } = method;
          const known = (await fetchBranchMethods(branchId)).find(
            (one) => one.posPaymentMethodId === posPaymentMethodId,
          );
          return known ? changeMethod(branchId, { id: known.id, ...changes }) : null;
        },
      }),
    onSuccess: refreshPaymentMethods,
    onError: refreshIfInDoubt(paymentMethodKeys.all),
  });

export const useCreateBranchPaymentMethod = (branchId: string) =>
  useMutation(createMutation(branchId));

const updateMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (changes: BranchMethodChanges) => changeMethod(branchId, changes),
    onSuccess: refreshPaymentMethods,
  });

export const useUpdateBranchPaymentMethod = (branchId: string) =>
  useMutation(updateMutation(branchId));

/* The rest of what the service offers here. No screen uses it yet. */

const deleteMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (id: string) => deleteRecord(path(branchId, id)),
    onSuccess: refreshPaymentMethods,
  });

/** The method is taken there all the same, and costs nothing extra. */
export const useDeleteBranchPaymentMethod = (branchId: string) =>
  useMutation(deleteMutation(branchId));
