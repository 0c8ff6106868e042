import {
  infiniteQueryOptions,
  mutationOptions,
  queryOptions,
  useInfiniteQuery,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { loadsOn } from '@/core/cache/pages';
import { refresh } from '@/core/cache/refresh';
import { showChange } from '@/core/cache/showChange';
import { unlessMissing } from '@/core/errors/unlessMissing';
import { changeFields } from '@/core/writes/changeFields';
import { holdsFields } from '@/core/writes/holdsFields';
import { recordWrites } from '@/core/writes/recordWrites';
import { takeStep } from '@/core/writes/takeStep';
import { LIST_PAGE_LIMIT } from '@/ui';
import { spellingsOf } from './identifierSpellings';
import { activeProgramOrNull } from './loyaltyPoints';
import type {
  LoyaltyAccount,
  LoyaltyBalance,
  LoyaltyLiability,
  LoyaltyProgram,
  LoyaltyRule,
  LoyaltyRuleInput,
  LoyaltyTier,
  LoyaltyTierInput,
  LoyaltyTransaction,
} from './types';

const PROGRAM_FRESH_MS = 30_000;
const MOVEMENTS_FRESH_MS = 15_000;

const PROGRAM = 'loyalty/programs/current';

export const lpKeys = {
  all: ['loyalty-program'],
  current: () => ['loyalty-program', 'current'],
  rules: () => ['loyalty-program', 'rules'],
  accounts: () => ['loyalty-program', 'accounts'],
  liability: () => ['loyalty-program', 'liability'],
} as const;

export const ltKeys = {
  all: ['loyalty-transaction'],
  list: () => ['loyalty-transaction', 'list'],
} as const;

const readProgram = ({ signal }: { signal?: AbortSignal } = {}) =>
  unlessMissing(apiClient.get(PROGRAM, { signal }).json<LoyaltyProgram>());

const programQuery = queryOptions({
  queryKey: lpKeys.current(),
  queryFn: readProgram,
  staleTime: PROGRAM_FRESH_MS,
});

/** Null until the business creates its program. */
export const useLoyaltyProgram = () => useQuery(programQuery);

/** The program that customers earn and redeem with, if one is running. */
export const useActiveLoyaltyProgram = () =>
  useQuery({ ...programQuery, select: activeProgramOrNull });

const accountsQuery = infiniteQueryOptions({
  queryKey: lpKeys.accounts(),
  ...loadsOn((page, signal) =>
    apiClient
      .get('loyalty/accounts', { searchParams: { page, limit: LIST_PAGE_LIMIT }, signal })
      .json<PagedList<LoyaltyAccount>>(),
  ),
  staleTime: MOVEMENTS_FRESH_MS,
});

export const useLoyaltyAccounts = () => useInfiniteQuery(accountsQuery);

const liabilityQuery = queryOptions({
  queryKey: lpKeys.liability(),
  queryFn: ({ signal }) => apiClient.get('loyalty/liability', { signal }).json<LoyaltyLiability>(),
  staleTime: PROGRAM_FRESH_MS,
});

export const useLoyaltyLiability = () => useQuery(liabilityQuery);

const transactionsQuery = infiniteQueryOptions({
  queryKey: ltKeys.list(),
  ...loadsOn((page, signal) =>
    apiClient
      .get('loyalty/transactions', { searchParams: { page, limit: LIST_PAGE_LIMIT }, signal })
      .json<PagedList<LoyaltyTransaction>>(),
  ),
  staleTime: MOVEMENTS_FRESH_MS,
});

/** The latest first, of all accounts. */
export const useLoyaltyTransactions = () => useInfiniteQuery(transactionsQuery);

/**
 * What a customer has now, never from the cache. Found by what the account was opened with, or by
 * the customer's record.
 */
export const fetchLoyaltyBalance = (
  customer: string | { identifier: string } | { customerId: string },
) =>
  apiClient
    .get('loyalty/accounts/balance', { searchParams: balanceParams(customer) })
    .json<LoyaltyBalance>();

/** The identifier is the one under which the account goes on, or is opened. */
export type KnownAccount = LoyaltyBalance & { identifier: string };

/** The account of somebody who may have written their phone or RUT in another way when it was opened. */
export async function findLoyaltyAccount(typed: string): Promise<KnownAccount> {
  const [usual] = spellingsOf(typed);
  const asTyped = await fetchLoyaltyBalance(typed);
  const others = spellingsOf(typed).filter((spelling) => spelling !== typed);
  const answer = (asTyped.found ? null : await findUnder(others)) ?? asTyped;
  return { ...answer, identifier: (answer.found && answer.identifier?.trim()) || usual };
}

/**
 * The same for a customer on record, who may have an account that was opened with no more than their phone. Null for
 * one without anything that it could be opened with.
 */
export async function findCustomerAccount(customerId: string): Promise<KnownAccount | null> {
  const answer = await fetchLoyaltyBalance({ customerId });
  const known = answer.found && answer.identifier?.trim();
  if (known) return { ...answer, identifier: known };
  const contacts = (answer.suggestedIdentifiers ?? []).map((one) => one.trim()).filter(Boolean);
  const [best] = contacts;
  if (!best) return null;
  const own = await findUnder([...new Set(contacts.flatMap((one) => [one, ...spellingsOf(one)]))]);
  const [usual] = spellingsOf(best);
  return { ...(own ?? { ...answer, found: false }), identifier: own?.identifier?.trim() || usual };
}

async function findUnder(spellings: readonly string[]) {
  const answers = await Promise.all(spellings.map((spelling) => fetchLoyaltyBalance(spelling)));
  return answers.find(({ found }) => found);
}

function balanceParams(customer: Parameters<typeof fetchLoyaltyBalance>[0]) {
  if (typeof customer === 'string') return { identifier: customer };
  if ('customerId' in customer) return { customerId: customer.customerId };
  return { identifier: customer.identifier };
}

export type NewLoyaltyProgram = Pick<LoyaltyProgram, 'name' | 'type' | 'earnBasis'> &
  LoyaltyProgramChanges;

export type LoyaltyProgramChanges = Partial<
  Omit<LoyaltyProgram, 'type' | 'earnBasis' | 'tiers' | 'rules'>
>;

/** A business has one program, so that a second creation is refused. */
const createProgram = (program: NewLoyaltyProgram) =>
  takeStep({
    send: () => apiClient.post('loyalty/programs', { json: program }).json(),
    read: () => readProgram(),
    // The name alone proves nothing: the form proposes the same one to everybody.
    isDone: (current) => holdsFields(current, program),
  });

const createProgramMutation = mutationOptions({
  mutationFn: createProgram,
  // Also after a refusal: a colleague may have created one.
  onSettled: (_answer, _error, _program, _before, { client }) =>
    refresh(client, lpKeys.current(), lpKeys.liability()),
});

export const useCreateLoyaltyProgram = () => useMutation(createProgramMutation);

const updateProgramMutation = mutationOptions({
  mutationFn: (changes: LoyaltyProgramChanges) => changeFields(PROGRAM, changes),
  onSuccess(_answer, changes, _before, { client }) {
    const where = { queryKey: lpKeys.current(), exact: true };
    showChange<LoyaltyProgram | null>(client, where, (program) =>
      program ? { ...program, ...changes } : program,
    );
    // What a point is worth decides how much the business owes.
    refresh(client, lpKeys.current(), lpKeys.liability());
  },
});

export const useUpdateLoyaltyProgram = () => useMutation(updateProgramMutation);

export const loyaltyTierWrites = recordWrites<LoyaltyTier, LoyaltyTierInput>({
  path: `${PROGRAM}/tiers`,
  list: queryOptions({
    queryKey: [...lpKeys.current(), 'tiers'],
    queryFn: async (context) => (await readProgram(context))?.tiers ?? [],
  }),
  knownBy: ['name'],
  families: [lpKeys.current()],
});

export const loyaltyRuleWrites = recordWrites<LoyaltyRule, LoyaltyRuleInput>({
  path: `${PROGRAM}/rules`,
  list: queryOptions({
    queryKey: [...lpKeys.current(), 'rules'],
    queryFn: async (context) => (await readProgram(context))?.rules ?? [],
  }),
  knownBy: ['ruleType', 'scope', 'productId', 'categoryId'],
  hasFixedIdentity: true,
  // The program's record lists its rules, too.
  families: [lpKeys.rules(), lpKeys.current()],
});

/* The rest of what the service offers here. No screen uses it yet. */

const rulesQuery = queryOptions({
  queryKey: lpKeys.rules(),
  queryFn: ({ signal }) => apiClient.get(`${PROGRAM}/rules`, { signal }).json<LoyaltyRule[]>(),
  staleTime: PROGRAM_FRESH_MS,
});

export const useLoyaltyRules = (enabled = true) => useQuery({ ...rulesQuery, enabled });
