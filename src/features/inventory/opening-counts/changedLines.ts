/*
 * Compares typed text with the recorded counts as numbers and yields the lines to send, in their
 * recorded order.
 */
import { countedQuantity } from '@/domain/stock/opening-counts/countedQuantity';
import type { CountLine, OpeningCountEntryLine } from '@/domain/stock/opening-counts/types';

/** The lines whose typed count, by item, differs from the recorded one. */
export const changedLines = (
  lines: readonly Pick<OpeningCountEntryLine, 'inventoryItemId' | 'countedQuantity'>[],
  values: Readonly<Record<string, string>>,
): CountLine[] =>
  lines.flatMap(({ inventoryItemId, countedQuantity: recorded }) => {
    const typed = countedQuantity(values[inventoryItemId]);
    // A null count leaves the line out instead of sending a zero, while a typed 0 against a
    // recorded '3.500' is a real change and is sent.
    const isChanged = typed !== null && typed !== Number(recorded);
    return isChanged ? [{ inventoryItemId, countedQuantity: typed }] : [];
  });
