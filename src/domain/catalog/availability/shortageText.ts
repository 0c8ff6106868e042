import type { VariantAvailability } from './variantAvailability';

/** What an order takes of a product, and under which name people know it. A combo's parts go by its name. */
export type Taken = {
  name: string;
  productId: string;
  /** Without one, the first is meant. */
  variantId?: string | null;
  quantity: number;
};

type Draw = VariantAvailability & { names: string[]; units: number };

/** "Ceviche: falta Reineta". Null where the list of what can be sold doesn't tell. */
export function shortageText(taken: readonly Taken[], rows: readonly VariantAvailability[]) {
  const rowOf = ({ productId, variantId }: Taken) =>
    rows.find((row) => row.productId === productId && (!variantId || row.variantId === variantId));
  const draws = [...new Set(taken.map(rowOf))].flatMap((row) => {
    const lines = taken.filter((one) => rowOf(one) === row);
    const units = lines.reduce((sum, { quantity }) => sum + quantity, 0);
    return row ? [{ ...row, units, names: lines.map(({ name }) => name) }] : [];
  });
  const short = draws.filter(({ remaining, units }) => remaining !== null && units > remaining);
  const lacking = short.length > 0 ? short : sharedShortage(draws);
  const ingredients = new Map(lacking.map((draw) => [draw.limitingItemId, draw.limitingItemName]));
  const texts = [...ingredients].map(([id, ingredient]) => {
    const names = lacking.filter((draw) => draw.limitingItemId === id).flatMap((one) => one.names);
    return `${[...new Set(names)].join(', ')}: ${lackText(ingredient, names)}`;
  });
  return texts.length > 0 ? texts.join('. ') : null;
}

/** Each dish alone could still be made, but not all of them out of the same ingredient. */
function sharedShortage(draws: readonly Draw[]): readonly Draw[] {
  const partOfStock = ({ units, remaining }: Draw) => (remaining === null ? 0 : units / remaining);
  return draws.filter(({ limitingItemId }) => {
    const sharing = draws.filter((draw) => draw.limitingItemId === limitingItemId);
    return sharing.reduce((sum, draw) => sum + partOfStock(draw), 0) > 1;
  });
}

/** The ingredient that is missing. Null for what is sold as it was bought: it lacks nothing but itself. */
export const ingredientLacked = (limitingItemName: string, soldAs: string) =>
  limitingItemName.startsWith(soldAs.replace(/ \([^()]*\)$/, '')) ? null : limitingItemName;

function lackText(ingredient: string, names: readonly string[]) {
  const isSoldAsIs = names.every((name) => ingredientLacked(ingredient, name) === null);
  return isSoldAsIs ? 'no queda tanto' : `falta ${ingredient}`;
}
