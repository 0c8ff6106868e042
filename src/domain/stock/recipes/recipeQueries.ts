/*
 * Reads recipe lines, cost breakdowns and summaries from the server, and writes single lines. Each
 * write passes through `recipeMutation`, which refreshes all three reads once it settles. Adding
 * and updating also pass through `lineMutation`, which compares the recipe with the stock before
 * the write and may tell of a sold-out variant after it. The cached lines are shared state: the
 * hooks show them and the stock check looks them up under the same key.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { recipeKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { explainIfGone } from '@/core/errors/explainIfGone';
import { changeFields } from '@/core/writes/changeFields';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { readRows } from '@/core/writes/readRows';
import { sufficesForOne } from './sufficesForOne';
import { tellIfSoldOut } from './tellIfSoldOut';
import type { RecipeCostBreakdown, RecipeLine, RecipeSummary } from './types';

const RECIPES_FRESH_MS = 60_000;

/**
 * The waste may be left out, while a quantity is required even in a change.
 */
type NewRecipeLine = Omit<RecipeLine, 'id' | 'wasteFactor'> & { wasteFactor?: string };

type RecipeLineChanges = Pick<NewRecipeLine, 'quantityRequired' | 'wasteFactor'>;

const linePath = (id: string) => `product-recipes/${encodeURIComponent(id)}`;

/**
 * An empty variant id gives `skipToken`, so the query stays idle instead of asking for the recipe
 * of no variant.
 */
export const recipeLinesQuery = (variantId: string) =>
  queryOptions({
    queryKey: recipeKeys.byVariant(variantId),
    queryFn: variantId
      ? ({ signal }) =>
          apiClient
            .get('product-recipes', { searchParams: { variantId }, signal })
            .json<RecipeLine[]>()
      : skipToken,
    staleTime: RECIPES_FRESH_MS,
  });

export const useRecipeLines = (variantId: string) => useQuery(recipeLinesQuery(variantId));

const costQuery = (variantId: string) =>
  queryOptions({
    queryKey: recipeKeys.costBreakdown(variantId),
    queryFn: variantId
      ? ({ signal }) =>
          apiClient
            .get(`product-recipes/variants/${encodeURIComponent(variantId)}/cost-breakdown`, {
              signal,
            })
            .json<RecipeCostBreakdown>()
      : skipToken,
    staleTime: RECIPES_FRESH_MS,
  });

export const useCostBreakdown = (variantId: string) => useQuery(costQuery(variantId));

const summariesQuery = queryOptions({
  queryKey: recipeKeys.summaries(),
  queryFn: ({ signal }) =>
    apiClient.get('product-recipes/summary', { signal }).json<RecipeSummary[]>(),
  staleTime: RECIPES_FRESH_MS,
});

export const useRecipeSummaries = () => useQuery(summariesQuery);

/** The writes to one variant's recipe. */
const recipeMutation = <Input>(variantId: string, write: (input: Input) => Promise<unknown>) =>
  mutationOptions({
    mutationFn: (input: Input) =>
      write(input).catch((error) => {
        // Throwing again keeps the mutation failed, so whoever awaits `mutateAsync` gets the
        // explained error.
        throw explainIfGone(error);
      }),
    // Also after a failure: it may have been done, or a colleague has taken the ingredient out.
    onSettled: (_answer, _error, _input, _before, { client }) =>
      refresh(client, ...familiesOf(variantId)),
  });

/** What a unit takes from now on may be more than there is. */
const lineMutation = <Input>(variantId: string, write: (input: Input) => Promise<unknown>) =>
  recipeMutation(variantId, async (input: Input) => {
    // This has to be read before the write, because the cache may hold the new lines afterwards. A
    // line of 18 with a waste of 0.1 takes 18 / 0.9 = 20, so a stock of 19 gives false. With no
    // lines in the cache the answer is true, and the check after the write still runs.
    const couldBeMade = sufficesForOne(
      queryClient.getQueryData(recipeLinesQuery(variantId).queryKey),
    );
    await write(input);
    // A variant that already lacked stock brings no notice, as this write did not change that. A
    // failed write never gets here.
    if (couldBeMade) void tellIfSoldOut(variantId);
  });

/** An item that the recipe already has gets the new quantity. */
export const useUpsertRecipeLine = (variantId: string) =>
  useMutation(
    lineMutation(variantId, (line: NewRecipeLine) =>
      sendAgainIfInDoubt(() => apiClient.post('product-recipes', { json: line })),
    ),
  );

/**
 * `read` finds the line by its id in the variant's whole list, and gives undefined when it is
 * gone.
 */
export const useUpdateRecipeLine = (variantId: string) =>
  useMutation(
    lineMutation(variantId, ({ id, input }: { id: string; input: RecipeLineChanges }) =>
      changeFields(linePath(id), input, {
        read: async () =>
          (await readRows(recipeLinesQuery(variantId))).find((line) => line.id === id),
      }),
    ),
  );

/**
 * This skips the stock check of `lineMutation`: without an ingredient a unit takes no more than
 * before.
 */
export const useDeleteRecipeLine = (variantId: string) =>
  useMutation(recipeMutation(variantId, (id: string) => deleteRecord(linePath(id))));

/**
 * The summaries have one key for all variants, so a write to one recipe refreshes the whole list.
 * A new read that depends on recipe lines needs its key here, or it stays stale after a write.
 */
const familiesOf = (variantId: string) => [
  recipeKeys.byVariant(variantId),
  recipeKeys.costBreakdown(variantId),
  recipeKeys.summaries(),
];
