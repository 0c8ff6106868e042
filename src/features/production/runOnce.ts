import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { readIfAllowed } from '@/core/writes/readIfAllowed';
import { sendOnce } from '@/core/writes/sendOnce';
import { itemPath } from '@/domain/stock/inventory/inventoryQueries';
import { isByOnePerson } from '@/domain/stock/inventory/moveOnce';
import type { InventoryMovement } from '@/domain/stock/inventory/types';
import type { ProductionRecipe, ProductionRun, ProductionRunInput } from './types';

/** Servers keep this many of a quantity's decimals. */
const DECIMALS = 3;

type Trace = { itemId: string; delta: string };

/**
 * Runs a production, never twice because an answer was lost: what it yields leaves a movement behind, by
 * which it is known again. Its other movements are not looked up, so that the answer then has none.
 */
export async function runOnce(
  input: ProductionRunInput,
  recipes: readonly ProductionRecipe[],
  attempt: symbol,
): Promise<ProductionRun> {
  const trace = traceOf(input, recipes);
  /** Those like it that were not there before. */
  async function findNew(before: readonly string[] | null) {
    if (!before || !trace) return [];
    const movements = (await readMovements(trace.itemId)) ?? [];
    return movements.filter(
      ({ id, delta }) => !before.includes(id) && toDecimal(delta).toFixed(DECIMALS) === trace.delta,
    );
  }
  let known: readonly string[] | null = null;
  const run = await sendOnce<ProductionRun, readonly string[] | null>({
    target: 'production run',
    attempt,
    doneText:
      'La producción anterior, que quedó sin respuesta, sí se registró. Si falta otra, ejecutala ahora.',
    async look() {
      known = trace && ((await readMovements(trace.itemId))?.map(({ id }) => id) ?? null);
      return known;
    },
    find: async (before) => ((await findNew(before)).length > 0 ? { movements: [] } : null),
    send: () => apiClient.post('production/runs', { json: input }).json(),
  });
  // Systems repeat a request by themselves when its line breaks, and answer with the second one.
  void findNew(known).then(
    (movements) => movements.length > 1 && isByOnePerson(movements) && tellOfDoubled(),
    () => undefined,
  );
  return run;
}

const tellOfDoubled = () =>
  addToast({
    title: 'La producción quedó registrada dos veces',
    description:
      'La conexión falló y se envió de nuevo. Corregí el stock de sus ingredientes en Ajustes.',
    color: 'warning',
    timeout: 0,
  });

/** What the run adds to the stock of the first thing that it yields. */
function traceOf(input: ProductionRunInput, recipes: readonly ProductionRecipe[]): Trace | null {
  const isRecipe = 'recipeId' in input;
  const lines = isRecipe ? recipes.find(({ id }) => id === input.recipeId)?.items : input.items;
  const output = lines?.find(({ role }) => role === 'OUTPUT');
  if (!output) return null;
  const delta = toDecimal(output.quantity).times(isRecipe ? input.multiplier : 1);
  return { itemId: output.inventoryItemId, delta: delta.toFixed(DECIMALS) };
}

/** Null for people who may not see the stock. */
const readMovements = (itemId: string): Promise<InventoryMovement[] | null> =>
  readIfAllowed(async () => {
    const list = await apiClient
      .get(itemPath(itemId, 'transactions'), { searchParams: { limit: 20 } })
      .json<PagedList<InventoryMovement>>();
    return list.items;
  });
