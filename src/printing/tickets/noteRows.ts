import { inOneParagraph } from '@/core/text/inOneParagraph';
import { isNoteTooLong } from '@/domain/orders/isNoteTooLong';
import { foldToAscii } from '../escpos/foldToAscii';

/** Ours are shorter; those of a web store may be of any length. */
const LONGEST = 300;
const GOES_ON = '... (sigue en la orden)';
const MARK = '   *';

/**
 * A note in rows that each begin with a mark. Where the printer broke its lines, "2 x Lomo" could stand
 * there like a dish.
 */
export function noteRows(label: string, note: string, cols: number): string[] {
  const text = foldToAscii(inOneParagraph(note));
  if (!text) return [];
  const shown = isNoteTooLong(text, LONGEST) ? text.slice(0, LONGEST) + GOES_ON : text;
  const rows: string[] = [];
  let row = label;
  for (const word of shown.split(' ').flatMap((one) => pieces(one, cols - MARK.length - 1))) {
    if (row.length + 1 + word.length > cols) {
      rows.push(row);
      row = MARK;
    }
    row += ` ${word}`;
  }
  return [...rows, row];
}

/** A word may be longer than a row. */
const pieces = (word: string, length: number) =>
  Array.from({ length: Math.ceil(word.length / length) }, (_piece, index) =>
    word.slice(index * length, (index + 1) * length),
  );
