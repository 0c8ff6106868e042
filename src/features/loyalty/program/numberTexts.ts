import { plainQuantity } from '@/core/text/quantity';

type StoredNumber = string | number | null | undefined;

/** A stored number as a field holds it: "12.50" gives "12.5", none gives an empty text. */
export const numberText = (stored: StoredNumber) => plainQuantity(String(stored ?? ''));

/** Null when nothing was typed that is a number. */
export function typedNumber(text: string): number | null {
  const plain = plainQuantity(text);
  return plain ? Number(plain) : null;
}
