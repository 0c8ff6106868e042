import { plainQuantity } from '@/core/text/quantity';

export const NO_AMOUNT = 'Poné una cantidad mayor a 0.';

/** Nothing left on the shelf is a count, too. */
export const NO_COUNT = 'Poné lo que contaste; si no queda nada, 0.';

/** An amount as it is sent; null for nothing and for 0. */
export function typedAmount(text: string): string | null {
  const amount = plainQuantity(text);
  return Number(amount) > 0 ? amount : null;
}
