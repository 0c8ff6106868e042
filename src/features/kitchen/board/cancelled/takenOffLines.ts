/*
 * Compares two states of a ticket and returns the earlier lines with just the units that are
 * missing now.
 */
import type { KdsItem } from '@/domain/kitchen/screens/types';

/** What a ticket asks for no longer. */
export function takenOffLines(before: readonly KdsItem[], now: readonly KdsItem[]): KdsItem[] {
  const known = new Set(before.map(({ id }) => id));
  const writtenAnew = (dish: string) =>
    now
      .filter(({ id, productNameSnapshot }) => !known.has(id) && productNameSnapshot === dish)
      .reduce((units, { quantity }) => units + quantity, 0);
  return before.flatMap((line) => {
    const { id, quantity, productNameSnapshot } = line;
    // A line whose id is gone is matched by dish name with new lines: 3 replaced by a new 1 gives
    // back 2.
    const left = now.find((one) => one.id === id)?.quantity ?? writtenAnew(productNameSnapshot);
    return left < quantity ? [{ ...line, quantity: quantity - left }] : [];
  });
}
