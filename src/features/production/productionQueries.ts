/*
 * Holds the recipe list query and the mutations that create a recipe, delete one and run a
 * production. Creating goes through createOnce and running through runOnce, so that a write whose
 * answer was lost can be recognised instead of repeated. Both use the cached recipe list: the
 * first to find a recipe by its name, the second to learn which lines a recipe stands for.
 * Afterwards the mutations refresh the recipes, and a run the inventory too, whatever its outcome.
 */
import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { inventoryKeys, productionRecipeKeys } from '@/core/cache/queryKeys';
import { readStockNow, refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { createOnce, formOf, type OpenForm } from '@/core/writes/createOnce';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { refreshIfInDoubt } from '@/core/writes/inDoubt';
import { readRows } from '@/core/writes/readRows';
import { tellOfDouble } from '@/core/writes/tellOfDouble';
import { useCreation } from '@/core/writes/useCreation';
import { runOnce } from './runOnce';
import type { ProductionRecipe, ProductionRecipeInput, ProductionRunInput } from './types';

const RECIPES_FRESH_MS = 30_000;

const recipesQuery = queryOptions({
  queryKey: productionRecipeKeys.list(),
  queryFn: ({ signal }) =>
    apiClient.get('production/recipes', { signal }).json<ProductionRecipe[]>(),
  staleTime: RECIPES_FRESH_MS,
});

export const useProductionRecipes = () => useQuery(recipesQuery);

const createMutation = mutationOptions({
  mutationFn: (input: ProductionRecipeInput, { client, meta }) =>
    createRecipe(client, input, formOf(meta)),
  onSuccess: refreshOnSuccess(productionRecipeKeys.all),
  onError: refreshIfInDoubt(productionRecipeKeys.all),
});

export const useCreateProductionRecipe = () => useCreation(createMutation);

const createRecipe = (client: QueryClient, input: ProductionRecipeInput, form?: OpenForm) =>
  createOnce<ProductionRecipe, ProductionRecipeInput>({
    client,
    list: recipesQuery,
    input,
    knownBy: ['name'],
    create: (patience) => apiClient.post('production/recipes', { json: input, ...patience }).json(),
    form,
    // Decides what an earlier recipe means for the present input. Another name: people are told of
    // it and null is answered. Same name and same contents: it serves as the answer. Same name but
    // other contents: an error, since neither keeping nor repeating it would give what was asked
    // for.
    async change(left) {
      if (left.name !== input.name) {
        tellOfFirst(client, left);
        return null;
      }
      if (isAsWanted(left, input)) return left;
      // A recipe can't be changed, and the name of a deleted one stays taken.
      throw new EarlierWriteError(
        `«${left.name}» ya quedó creada con las cantidades de antes. Eliminala y creá esta con otro nombre.`,
      );
    },
  });

/** It had no answer, and people have corrected its name since, perhaps with its quantities. */
const tellOfFirst = (client: QueryClient, { id, name }: ProductionRecipe) =>
  tellOfDouble({
    title: `«${name}» también quedó creada`,
    description: 'Es la receta que quedó sin respuesta. Eliminala si era un error.',
    // Reads the list again and goes by id, as the recipe may have been deleted since.
    isThere: async () => (await readRows(recipesQuery)).some((recipe) => recipe.id === id),
    families: [productionRecipeKeys.all],
    takeBack: {
      label: 'Eliminar',
      async run() {
        // The refresh waits for the deletion, otherwise the list could be read with the recipe
        // still in it.
        await deleteRecord(recipePath(id));
        refresh(client, productionRecipeKeys.all);
        return { title: 'Receta eliminada' };
      },
    },
  });

/**
 * Encoding keeps a slash or question mark in an id from changing the path.
 */
const recipePath = (id: string) => `production/recipes/${encodeURIComponent(id)}`;

/**
 * The order of lines doesn't count: with equal lengths, each wanted line has to find one with the
 * same item, role and quantity. Missing and null notes both compare as an empty string, and Number
 * lets a quantity of "1.500" equal 1.5.
 */
const isAsWanted = (recipe: ProductionRecipe, { notes = '', items }: ProductionRecipeInput) =>
  (recipe.notes ?? '') === notes &&
  recipe.items.length === items.length &&
  items.every(({ inventoryItemId, role, quantity }) =>
    recipe.items.some(
      (line) =>
        line.inventoryItemId === inventoryItemId &&
        line.role === role &&
        Number(line.quantity) === quantity,
    ),
  );

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(recipePath(id)),
  onSuccess: refreshOnSuccess(productionRecipeKeys.all),
});

export const useDeleteProductionRecipe = () => useMutation(deleteMutation);

type Run = {
  input: ProductionRunInput;
  /** The same for every attempt at one run. */
  attempt: string;
};

const runMutation = mutationOptions({
  async mutationFn({ input, attempt }: Run, { client }) {
    // A recipe run names only an id, so its lines must come from the list. ensureQueryData takes
    // the cached one and fetches only when there is none; if that fetch fails, the run is never
    // sent. A run by its own lines needs no list.
    const recipes = 'recipeId' in input ? await client.ensureQueryData(recipesQuery) : [];
    return runOnce(input, recipes, attempt);
  },
  // A colleague may have deleted the recipe.
  onError: (_error, _input, _before, { client }) => refresh(client, productionRecipeKeys.all),
  // Also after a failure: it may have been done.
  onSettled(_run, _error, _input, _before, { client }) {
    refresh(client, inventoryKeys.all);
    readStockNow(client);
  },
});

/** Moves the stock. */
export const useRunProduction = () => useMutation(runMutation);
