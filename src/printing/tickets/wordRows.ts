import { foldToAscii } from '../escpos/foldToAscii';

/** How the rows of a text begin, where they don't begin with its words. */
export type Heads = { first: string; next: string };

/** A text in rows that end with a word, where the printer would break them anywhere. */
export function wordRows(text: string, cols: number, heads?: Heads): string[] {
  const { first, next } = heads ?? { first: '', next: '' };
  const rows: string[] = [];
  let row = first;
  const words = foldToAscii(text).split(' ');
  for (const word of words.flatMap((one) => pieces(one, cols - next.length - 1))) {
    if (row.length + 1 + word.length > cols) {
      rows.push(row);
      row = next;
    }
    row += row ? ` ${word}` : word;
  }
  return [...rows, row];
}

/** A word may be longer than a row. */
const pieces = (word: string, length: number) =>
  Array.from({ length: Math.ceil(word.length / length) }, (_piece, index) =>
    word.slice(index * length, (index + 1) * length),
  );
