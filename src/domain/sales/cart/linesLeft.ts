import { randomId } from '@/core/offline-ids/offlineIds';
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

/** What of these lines was sent, and is still among them. */
export const linesSent = <Kind extends Line>(
  lines: readonly Kind[],
  sent: readonly Line[],
): Kind[] =>
  lines.flatMap((line) => {
    const same = sent.find(({ localId }) => localId === line.localId);
    return same ? [{ ...line, quantity: Math.min(line.quantity, same.quantity) }] : [];
  });

export const unitsOf = (lines: readonly Pick<Line, 'quantity'>[]) =>
  lines.reduce((units, { quantity }) => units + quantity, 0);

/** What was added to a cart after these lines were sent. Under their old ids, the next request would count as sent, too. */
export const linesAddedSince = (sent: readonly Line[], items: readonly DraftItem[]): DraftItem[] =>
  linesLeft(items, sent).map((line) => ({ ...line, localId: randomId() }));
