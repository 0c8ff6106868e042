import type { DraftItem } from '@/domain/orders/types';

export type Line = Pick<DraftItem, 'localId' | 'quantity'>;

/** What remains of these lines once others, which may be fewer of the same, are taken out. */
export const linesLeft = <Kind extends Line>(
  lines: readonly Kind[],
  taken: readonly Line[],
): Kind[] =>
  lines
    .map((line) => {
      const same = taken.find(({ localId }) => localId === line.localId);
      return { ...line, quantity: line.quantity - (same?.quantity ?? 0) };
    })
    .filter(({ quantity }) => quantity > 0);
