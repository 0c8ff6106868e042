import { inOneParagraph } from '@/core/text/inOneParagraph';
import { isNoteTooLong } from '@/domain/orders/isNoteTooLong';
import { foldToAscii } from '../escpos/foldToAscii';
import { picturesInWords } from './picturesInWords';
import { wordRows } from './wordRows';

/** Ours are shorter; those of a web store may be of any length. */
const LONGEST = 300;
const GOES_ON = '... (sigue en la orden)';
const MARK = '   *';

/**
 * A note in rows that each begin with a mark. Where the printer broke its lines, "2 x Lomo" could stand
 * there like a dish.
 */
export function noteRows(label: string, note: string, cols: number): string[] {
  const text = foldToAscii(inOneParagraph(picturesInWords(note)));
  if (!text) return [];
  const shown = isNoteTooLong(text, LONGEST) ? text.slice(0, LONGEST) + GOES_ON : text;
  return wordRows(shown, cols, { first: label, next: MARK });
}
