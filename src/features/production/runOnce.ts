/*
 * Sends a production run through addOnce and tells it how to recognise that run among stock
 * movements. What is remembered of a run is its lines, its multiplier and the sender's first name;
 * traceOf reduces this to one item and the amount it gains. The movements of that item are then
 * compared with the amount. If a run turns out to be doubled, the movements of its other items are
 * looked up as well, so that all those found can be offered together.
 */
import { enums, number, string, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { listOf, maybe } from '@/core/device/storedShapes';
import { toDecimal } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { addOnce } from '@/core/writes/addOnce';
import { lookLater } from '@/core/writes/lookLater';
import {
  isByColleague,
  latestMovements,
  ownFirstName,
  repeatedBy,
} from '@/domain/stock/inventory/moveOnce';
import type { ExtraMovement } from '@/domain/stock/inventory/takeBackMovement';
import { tellOfExtraMovements } from '@/domain/stock/inventory/tellOfExtraMovements';
import type { InventoryMovement } from '@/domain/stock/inventory/types';
import type {
  ProductionRecipe,
  ProductionRecipeLine,
  ProductionRun,
  ProductionRunInput,
} from './types';

/** Servers keep this many of a quantity's decimals. */
const DECIMALS = 3;
/** One run leaves its movements behind within this time. */
const RUN_MS = 5000;

type Lines = readonly ProductionRecipeLine[];

type SentRun = { lines: Lines; times: number; by?: string };

/**
 * Describes a SentRun as it is kept. In superstruct, `type` lets unknown keys pass, which recipe
 * lines need because they may also carry a wasteFactor.
 */
const sentRun = type({
  lines: listOf(
    type({ inventoryItemId: string(), role: enums(['INPUT', 'OUTPUT']), quantity: number() }),
  ),
  times: number(),
  by: maybe(string()),
});

/**
 * Runs a production, never twice because an answer was lost: what it yields leaves a movement behind, by
 * which it is known again. Its other movements are not looked up, so that the answer then has none.
 */
export async function runOnce(
  input: ProductionRunInput,
  recipes: readonly ProductionRecipe[],
  attempt: string,
): Promise<ProductionRun> {
  // The target carries the tenant id, so two businesses never have the same one.
  const answer = await addOnce<InventoryMovement, ProductionRun, SentRun>({
    target: `production run of ${useCurrentUserStore.getState().user?.tenantId}`,
    attempt,
    doneText:
      'La producción anterior, que quedó sin respuesta, sí se registró. Si falta otra, ejecutala ahora.',
    sent: {
      lines: linesOf(input, recipes),
      times: 'recipeId' in input ? input.multiplier : 1,
      by: ownFirstName(),
    },
    kept: sentRun,
    async list(sent) {
      const trace = traceOf(sent);
      return trace ? latestMovements(trace.itemId) : [];
    },
    // Both amounts are compared as text with three decimals, so "6" and 6.000 match. Without a
    // trace the right side is undefined, which no text equals.
    isLike: (movement, sent) =>
      toDecimal(movement.delta).toFixed(DECIMALS) === traceOf(sent)?.delta &&
      !isByColleague(movement, sent.by),
    send: (patience) => apiClient.post('production/runs', { json: input, ...patience }).json(),
    tellOfDoubled(movements, _answer, sent) {
      const trace = traceOf(sent);
      const movement = repeatedBy(movements);
      if (movement && trace) tellOfRepeatedRun({ itemId: trace.itemId, movement }, sent.lines);
    },
  });
  // The answer may be a movement that was recognised, not the server's reply. Only the reply has
  // `movements`, so its absence tells the two apart.
  return 'movements' in answer ? answer : { movements: [] };
}

/**
 * A recipe that isn't in the list gives no lines. Such a run has no trace, and so nothing to be
 * recognised by.
 */
const linesOf = (input: ProductionRunInput, recipes: readonly ProductionRecipe[]): Lines =>
  'recipeId' in input
    ? (recipes.find(({ id }) => id === input.recipeId)?.items ?? [])
    : input.items;

/** What the run adds to the stock of the first thing that it yields. */
function traceOf({ lines, times }: SentRun) {
  // Only the first output counts, so the order of the lines decides which item is watched. A run
  // without outputs has no trace.
  const output = lines.find(({ role }) => role === 'OUTPUT');
  if (!output) return null;
  // An output of 4 run 1.5 times gives "6.000". Decimal arithmetic avoids the rounding errors of
  // binary fractions.
  const delta = toDecimal(output.quantity).times(times);
  return { itemId: output.inventoryItemId, delta: delta.toFixed(DECIMALS) };
}

/** All that it moved has to be taken back. */
function tellOfRepeatedRun(yielded: ExtraMovement, lines: Lines) {
  void lookLater(`repeated run ${yielded.movement.id}`, async () => {
    // The yielded item is left out because its movement is already known.
    const others = lines.filter(({ inventoryItemId }) => inventoryItemId !== yielded.itemId);
    const moved = await Promise.all(others.map((line) => movedWith(yielded.movement, line)));
    return () =>
      tellOfExtraMovements('La producción quedó registrada dos veces', [yielded, ...moved.flat()]);
  });
}

async function movedWith(
  yielded: InventoryMovement,
  { inventoryItemId: itemId, role }: ProductionRecipeLine,
): Promise<ExtraMovement[]> {
  // Sets only the upper limit: for a yield at 12:00:00, a movement counts if it came before
  // 12:00:05.
  const end = Date.parse(yielded.createdAt) + RUN_MS;
  // Takes the first match in the order that latestMovements gives. The comparison with 0 is
  // evaluated before `===`, so an input needs a negative delta and an output one that isn't
  // negative.
  const movement = (await latestMovements(itemId)).find(
    ({ type, createdByName, delta, createdAt }) =>
      type === yielded.type &&
      createdByName === yielded.createdByName &&
      Number(delta) < 0 === (role === 'INPUT') &&
      Date.parse(createdAt) < end,
  );
  return movement ? [{ itemId, movement }] : [];
}
