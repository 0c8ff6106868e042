/*
 * Reads and writes the ingredients that a modifier option uses up. Both writes share one mutation
 * frame, which refreshes the option's recipe once they settle, whether they succeeded or failed.
 * Saving a line also knows how to look it up again in a newly read recipe, so that its outcome can
 * be told from the data.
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
import { modifierOptionRecipeKeys } from '@/core/cache/queryKeys';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { waitForReading } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import type { ModifierOptionRecipe, ModifierOptionRecipeInput } from './types';

type Context = { client: QueryClient };

/**
 * For one minute a newly opened screen reuses the recipe without asking again.
 */
const RECIPES_FRESH_MS = 60_000;

const recipesPath = (optionId: string) =>
  `modifier-options/${encodeURIComponent(optionId)}/recipes`;

const optionRecipesQuery = (optionId: string | null | undefined) =>
  queryOptions({
    queryKey: modifierOptionRecipeKeys.list(optionId),
    queryFn: optionId
      ? ({ signal }) =>
          apiClient.get(recipesPath(optionId), { signal }).json<ModifierOptionRecipe[]>()
      : skipToken,
    staleTime: RECIPES_FRESH_MS,
  });

export const useModifierOptionRecipes = (optionId: string | null | undefined, enabled = true) =>
  useQuery({ ...optionRecipesQuery(optionId), enabled });

/** A write lasts until the recipe shows it: an ingredient offered meanwhile would replace its quantity. */
const recipeMutation = <Input>(
  optionId: string,
  mutationFn: (input: Input, context: Context) => Promise<unknown>,
) =>
  mutationOptions({
    mutationFn,
    // The returned promise keeps the mutation pending until the refresh is done. It also runs
    // after an error, as a failed request may still have changed the recipe.
    onSettled: (_answer, error, _input, _before, { client }) =>
      waitForReading(
        error,
        client.invalidateQueries({ queryKey: modifierOptionRecipeKeys.list(optionId) }),
      ),
  });

/** An ingredient that the recipe already has gets the new quantity. */
export const useUpsertModifierOptionRecipe = (optionId: string) =>
  useMutation(
    recipeMutation(optionId, (line: ModifierOptionRecipeInput, { client }) =>
      takeStep({
        send: () =>
          apiClient.post(recipesPath(optionId), { json: line }).json<ModifierOptionRecipe>(),
        read: () => findLine(client, optionId, line),
      }),
    ),
  );

async function findLine(client: QueryClient, optionId: string, line: ModifierOptionRecipeInput) {
  // A staleTime of zero forces a new request, since a recipe up to a minute old may lack the line
  // just sent. Without retries, a failed read is reported at once.
  const lines = await client.fetchQuery({
    ...optionRecipesQuery(optionId),
    staleTime: 0,
    retry: false,
  });
  // The ingredient alone is not enough, because an earlier line may hold its old quantity. Number
  // makes a text such as 0.50 equal to 0.5.
  const isIt = ({ inventoryItemId, quantityRequired }: ModifierOptionRecipe) =>
    inventoryItemId === line.inventoryItemId && Number(quantityRequired) === line.quantityRequired;
  return lines.find(isIt);
}

/**
 * Takes the id of the recipe line. The option's id only tells which recipe to refresh.
 */
export const useDeleteModifierOptionRecipe = (optionId: string) =>
  useMutation(
    recipeMutation(optionId, (id: string) =>
      deleteRecord(`modifier-option-recipes/${encodeURIComponent(id)}`),
    ),
  );
