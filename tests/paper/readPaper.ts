/*
 * Runs the commands of a ticket through the state a printer keeps: style, alignment, line spacing
 * and the settings of a QR symbol. Characters gather as runs until a line feed or a full line puts
 * them down as a part. Cuts and QR codes become parts at once, without ending a line that has been
 * begun.
 */
import { splitCommands } from './splitCommands';

type Style = { bold: boolean; sx: number; sy: number };
export type Run = Style & { text: string };
type QrSymbol = { data: string; module: number; level: 'L' | 'M' | 'Q' | 'H' };

/** What a thermal printer puts on paper. Heights are in dots, of which 8 make a millimetre. */
export type PaperPart =
  | { kind: 'line'; isCentered: boolean; runs: Run[]; height: number }
  /** Three bytes a column, for 24 dots from the top. */
  | { kind: 'stripe'; columns: Uint8Array; height: number }
  | ({ kind: 'qr'; isCentered: boolean } & QrSymbol)
  | { kind: 'cut' };

const SPACING = 30;
export const CHARACTER_HEIGHT = 24;
const PLAIN: Style = { bold: false, sx: 1, sy: 1 };
const QR_LEVELS = ['L', 'M', 'Q', 'H'] as const;

/** Reads a ticket like a printer on whose lines so many characters fit. */
export function readPaper(ticket: Uint8Array, cols: number): PaperPart[] {
  const parts: PaperPart[] = [];
  let isCentered = false;
  let style = PLAIN;
  let spacing = SPACING;
  let runs: Run[] = [];
  let columns: Uint8Array | null = null;
  const symbol: QrSymbol = { data: '', module: 0, level: 'L' };

  const feed = () => {
    const height = Math.max(spacing, ...runs.map(({ sy }) => sy * CHARACTER_HEIGHT));
    parts.push(
      columns ? { kind: 'stripe', columns, height } : { kind: 'line', isCentered, runs, height },
    );
    runs = [];
    columns = null;
  };
  const print = (character: string) => {
    const used = runs.reduce((sum, { text, sx }) => sum + text.length * sx, 0);
    // Wraps before the character that would not fit: on 48 columns, the 25th of double width
    // begins a new line.
    if (used + style.sx > cols) feed();
    runs.push({ ...style, text: character });
  };

  for (const { name, args } of splitCommands(ticket)) {
    const [value = 0] = args;
    // Must come before the test for a single character, which a line feed would pass too.
    if (name === '\n') feed();
    else if (name.length === 1) print(name);
    else if (name === '\x1bE') style = { ...style, bold: value === 1 };
    else if (name === '\x1d!') style = { ...style, sx: 1 + (value >> 4), sy: 1 + (value & 15) };
    else if (name === '\x1ba') isCentered = value === 1;
    else if (name === '\x1b3') spacing = value;
    else if (name === '\x1b2') spacing = SPACING;
    else if (name === '\x1bd') for (let line = 0; line < value; line++) feed();
    else if (name === '\x1b*') columns = args.subarray(3);
    else if (name === '\x1dV') parts.push({ kind: 'cut' });
    else if (name === '\x1d(') {
      // Skips the four bytes ahead of the function code. Module, level and data are kept until the
      // print function, which copies them into a part.
      const [operation, setting = 0] = args.subarray(4);
      if (operation === 0x43) symbol.module = setting;
      // The levels are sent as digits: 48 is L and 51 is H, and an unknown one falls back to L.
      if (operation === 0x45) symbol.level = QR_LEVELS[setting - 48] ?? 'L';
      if (operation === 0x50) symbol.data = new TextDecoder().decode(args.subarray(6));
      if (operation === 0x51) parts.push({ kind: 'qr', isCentered, ...symbol });
    }
  }
  return parts;
}
