import { formatMeasure } from '@/core/money/money';
import { nameInWords } from './picturesInWords';

type Dish = { name: string; quantity: number };

/** Print jobs arrive unchecked, and a ticket must fail rather than order "undefined" from the kitchen. */
export function dishText({ name, quantity }: Dish, times: string): string {
  if (typeof name !== 'string') throw new TypeError('A ticket line has no name.');
  return `${formatMeasure(quantity)}${times}${nameInWords(name)}`;
}
