import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { customerKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { sendAgainIfInDoubt } from '@/core/writes/sendAgainIfInDoubt';
import type { Customer, CustomerInput } from './types';

const RESULTS = 20;
const RESULTS_FRESH_MS = 30_000;

const searchQuery = (text: string) =>
  queryOptions({
    queryKey: customerKeys.search(text),
    queryFn: ({ signal }) => {
      const searchParams = { pageSize: RESULTS, ...(text && { search: text }) };
      return apiClient.get('customers', { searchParams, signal }).json<{ items: Customer[] }>();
    },
    staleTime: RESULTS_FRESH_MS,
    placeholderData: keepPreviousOf(customerKeys.searches()),
  });

/** By name, e-mail, phone or RUT. Without a text, the first ones of the list. */
export const useSearchCustomers = (text: string) =>
  useQuery({ ...searchQuery(text.trim()), enabled: useCan('CUSTOMERS_VIEW') });

/** For an e-mail that the business knows already, the answer is the customer who has it. */
const createMutation = mutationOptions({
  mutationFn: (input: CustomerInput) =>
    sendAgainIfInDoubt(() =>
      apiClient.post('customers', { json: input }).json<{ customer: Customer; created: boolean }>(),
    ),
  onSuccess: refreshOnSuccess(customerKeys.all),
  onError: showErrorToast,
});

export const useCreateCustomer = () => useMutation(createMutation);
