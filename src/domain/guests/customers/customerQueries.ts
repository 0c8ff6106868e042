import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { customerKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { spellingsOf } from '../loyalty/identifierSpellings';
import type { Customer, CustomerInput } from './types';

const RESULTS = 20;
const RESULTS_FRESH_MS = 30_000;

function searchCustomers(text: string, signal: AbortSignal) {
  const searchParams = { pageSize: RESULTS, ...(text && { search: text }) };
  return apiClient.get('customers', { searchParams, signal }).json<{ items: Customer[] }>();
}

/** Also those whose phone or RUT was written in another way when they were entered. */
async function findCustomers(typed: string, signal: AbortSignal) {
  const asTyped = await searchCustomers(typed, signal);
  if (asTyped.items.length > 0) return asTyped;
  const others = spellingsOf(typed).filter((spelling) => spelling !== typed);
  const answers = await Promise.all(others.map((spelling) => searchCustomers(spelling, signal)));
  return answers.find(({ items }) => items.length > 0) ?? asTyped;
}

const searchQuery = (text: string) =>
  queryOptions({
    queryKey: customerKeys.search(text),
    queryFn: ({ signal }) => findCustomers(text, signal),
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
