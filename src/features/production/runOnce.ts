import { apiClient } from '@/core/api/apiClient';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { addOnce } from '@/core/writes/addOnce';
import {
  isByColleague,
  isByOnePerson,
  latestMovements,
  surplusText,
} from '@/domain/stock/inventory/moveOnce';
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
  const answer = await addOnce<InventoryMovement, ProductionRun>({
    target: 'production run',
    attempt,
    doneText:
      'La producción anterior, que quedó sin respuesta, sí se registró. Si falta otra, ejecutala ahora.',
    list: async () => (trace ? latestMovements(trace.itemId) : []),
    isLike: (movement) =>
      toDecimal(movement.delta).toFixed(DECIMALS) === trace?.delta && !isByColleague(movement),
    send: () => apiClient.post('production/runs', { json: input }).json(),
    tellOfDoubled: (movements) => isByOnePerson(movements) && trace && tellOfDoubled(trace),
  });
  return 'movements' in answer ? answer : { movements: [] };
}

async function tellOfDoubled({ itemId, delta }: Trace) {
  addToast({
    title: 'La producción quedó registrada dos veces',
    description: `La conexión falló y se envió de nuevo. ${await surplusText(itemId, delta)} Corregí en Ajustes su stock y el de los ingredientes que usó.`,
    color: 'warning',
    timeout: 0,
  });
}

/** What the run adds to the stock of the first thing that it yields. */
function traceOf(input: ProductionRunInput, recipes: readonly ProductionRecipe[]): Trace | null {
  const isRecipe = 'recipeId' in input;
  const lines = isRecipe ? recipes.find(({ id }) => id === input.recipeId)?.items : input.items;
  const output = lines?.find(({ role }) => role === 'OUTPUT');
  if (!output) return null;
  const delta = toDecimal(output.quantity).times(isRecipe ? input.multiplier : 1);
  return { itemId: output.inventoryItemId, delta: delta.toFixed(DECIMALS) };
}
