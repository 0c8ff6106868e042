/*
 * Turns what people type into what the server is sent, without checking it: text that gives no
 * number goes on as NaN, so callers have to check quantities first. Recipes and runs share
 * typedNumber, but only recipe lines carry a waste.
 */
import { toDecimal } from '@/core/money/money';
import { plainQuantity } from '@/core/text/quantity';
import type { ProductionRecipeLine, ProductionRunInput } from './types';

/** A line as people type it. */
export type TypedLine = Pick<ProductionRecipeLine, 'inventoryItemId' | 'role'> & {
  quantity: string;
  /** Of an input, in percent. */
  waste?: string;
};

export type TypedRun = { note?: string } & (
  | { mode: 'recipe'; recipeId: string; multiplier: string }
  | { mode?: undefined; lines: readonly TypedLine[] }
);

/** Not a number while nothing is typed. */
export const typedNumber = (text: string) => Number(plainQuantity(text) || Number.NaN);

export const toItemInputs = (lines: readonly TypedLine[]): ProductionRecipeLine[] =>
  lines.map(({ inventoryItemId, role, quantity, waste = '' }) => {
    // An empty waste gives NaN, and NaN > 0 is false, so the factor is left out just as for 0. An
    // input with 12.5 gets 0.125.
    const percent = role === 'INPUT' ? typedNumber(waste) : 0;
    return {
      inventoryItemId,
      role,
      quantity: typedNumber(quantity),
      ...(percent > 0 && { wasteFactor: toDecimal(percent).div(100).toNumber() }),
    };
  });

export function toRunInput({ note = '', ...run }: TypedRun): ProductionRunInput {
  // An empty string spreads to nothing below, so a blank note leaves no key.
  const notes = note.trim() && { notes: note.trim() };
  if (run.mode === 'recipe') {
    return { recipeId: run.recipeId, multiplier: typedNumber(run.multiplier), ...notes };
  }
  const items = run.lines.map(({ inventoryItemId, role, quantity }) => ({
    inventoryItemId,
    role,
    quantity: typedNumber(quantity),
  }));
  return { items, ...notes };
}
