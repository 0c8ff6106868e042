import type { DraftItem } from '@/domain/orders/types';

/** What remains of the cart's lines once others, which may be fewer of the same, are taken out. */
export const linesLeft = (
  lines: readonly DraftItem[],
  taken: readonly Pick<DraftItem, 'localId' | 'quantity'>[],
): DraftItem[] =>
  lines
    .map((line) => {
      const same = taken.find(({ localId }) => localId === line.localId);
      return { ...line, quantity: line.quantity - (same?.quantity ?? 0) };
    })
    .filter(({ quantity }) => quantity > 0);
