import { toDecimal } from '@/core/money/money';
import { plainQuantity } from '@/core/text/quantity';
import { convertUnit } from '../units';

/** What people type about one ingredient. */
export type RecipeLineFields = {
  quantity: string;
  /** The one that the quantity was typed in. */
  unit: string;
  /** In percent. */
  waste: string;
};

/** "0.1" gives "10", and nothing lost gives an empty text. */
export const wastePercent = (factor: string) =>
  Number(factor) > 0 ? toDecimal(factor).times(100).toString() : '';

/**
 * What a recipe stores: the quantity in the item's own unit. Null without a quantity. An emptied waste
 * has to be sent as none, or the old one would go on consuming stock.
 */
export function recipeLineInput({ quantity, unit, waste }: RecipeLineFields, itemUnit: string) {
  const typed = plainQuantity(quantity);
  if (!(Number(typed) > 0)) return null;
  const converted = unit === itemUnit ? null : convertUnit(Number(typed), unit, itemUnit);
  const percent = Number(plainQuantity(waste)) || 0;
  return {
    quantityRequired: converted === null ? typed : plainText(converted),
    wasteFactor: toDecimal(percent).div(100).toFixed(),
  };
}

export type RecipeLineInput = NonNullable<ReturnType<typeof recipeLineInput>>;

/** Without an exponent, and without the last digits in which binary fractions are wrong. */
const plainText = (value: number) => toDecimal(value).toSignificantDigits(12).toFixed();
