/*
 * Two hooks that put production writes behind form buttons: one runs a production, the other
 * creates and deletes recipes. Typed text is first turned into numbers by the productionInput
 * helpers, then the write goes through the hook's own useOneAtATime. A success ends in a toast and
 * a value, a failed write in a toast and undefined, so callers test the result instead of
 * catching. Both hooks share tellFailure, which swaps the general error for the names of deleted
 * ingredients when a 404 has that cause.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { explainIfGone } from '@/core/errors/explainIfGone';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useAttempt } from '@/core/writes/useAttempt';
import { deletedIngredients } from './deletedIngredients';
import { type TypedLine, type TypedRun, toItemInputs, toRunInput } from './productionInput';
import {
  useCreateProductionRecipe,
  useDeleteProductionRecipe,
  useProductionRecipes,
  useRunProduction,
} from './productionQueries';
import type { ProductionRecipe, ProductionRun } from './types';

/**
 * Runs a production and says how it went. Answers nothing after a failure. Once the one before turns out to be done,
 * somebody who only pressed on would have it made twice: `startAnother` begins anew.
 */
export function useRunProductionForm(startAnother?: () => void) {
  const { mutateAsync: runProduction } = useRunProduction();
  const { data: recipes } = useProductionRecipes();
  const { run, isRunning } = useOneAtATime();
  const attemptAt = useAttempt();

  async function send(typed: TypedRun): Promise<ProductionRun | undefined> {
    const input = toRunInput(typed);
    try {
      // The attempt is asked for with the converted input, and both travel together down to
      // runOnce. Awaiting here matters: a returned promise would reject outside this try.
      const done = await runProduction({ input, attempt: attemptAt(input) });
      addToast({ title: 'Producción registrada', color: 'success' });
      return done;
    } catch (error) {
      if (error instanceof EarlierWriteError) startAnother?.();
      // Only a run of a recipe has an id to look up. For a run by its own lines, or while the
      // recipes aren't loaded, this is undefined and tellFailure works with an empty list.
      const recipe = recipes?.find(({ id }) => 'recipeId' in input && id === input.recipeId);
      await tellFailure(error, recipe?.items, 'Creá la receta de nuevo sin ese ingrediente.');
      return undefined;
    }
  }

  return { submit: (typed: TypedRun) => run(() => send(typed)), isPending: isRunning };
}

/** Names what the recipe has lost, if that is the reason. */
async function tellFailure(error: unknown, items: ProductionRecipe['items'] = [], advice: string) {
  const isLost = httpStatusOf(error) === 404;
  // A lookup that fails counts as nothing deleted, so people still see the error that brought them
  // here.
  const deleted = isLost ? await deletedIngredients(items).catch(() => []) : [];
  if (deleted.length === 0) return void showErrorToast(explainIfGone(error));
  addToast({
    title: `Falta ${deleted.join(', ')} en el inventario`,
    description: `Se eliminó mientras tanto. ${advice}`,
    color: 'danger',
  });
}

type TypedRecipe = { name: string; note: string; lines: readonly TypedLine[] };

/** Creates and deletes recipes and says how it went. */
export function useManageProductionRecipe() {
  const creating = useCreateProductionRecipe();
  const deleting = useDeleteProductionRecipe();
  const { run } = useOneAtATime();

  async function attempt<Answer>(
    write: () => Promise<Answer>,
    doneText: string,
    tell: (error: unknown) => unknown = showErrorToast,
  ) {
    try {
      const answer = await write();
      addToast({ title: doneText, color: 'success' });
      // Wrapped in an object, so that a write that answers undefined still differs from a failure.
      // `destroy` relies on this when it compares with undefined.
      return { answer };
    } catch (error) {
      await tell(error);
      return undefined;
    }
  }

  async function submit({ name, note, lines }: TypedRecipe) {
    const notes = note.trim();
    // A blank note spreads nothing, so the input then has no `notes` key at all.
    const input = { name: name.trim(), ...(notes && { notes }), items: toItemInputs(lines) };
    const done = await run(() =>
      attempt(
        () => creating.mutateAsync(input),
        'Receta de producción creada',
        (error) => tellFailure(error, input.items, 'Quitá ese ingrediente de la receta.'),
      ),
    );
    return done?.answer;
  }

  return {
    submit,
    /** Answers whether it is gone. */
    destroy: async (id: string) =>
      (await run(() => attempt(() => deleting.mutateAsync(id), 'Receta eliminada'))) !== undefined,
    isPending: creating.isPending,
    isDeleting: deleting.isPending,
  };
}
