import { formatMeasure } from '@/core/money/money';
import { encodeBlackBand } from './blackBand';
import { foldToAscii } from './foldToAscii';

const bytes = (...values: number[]) => Uint8Array.from(values);

const INIT = bytes(0x1b, 0x40);
const BOLD_ON = bytes(0x1b, 0x45, 1);
const BOLD_OFF = bytes(0x1b, 0x45, 0);
const ALIGN_LEFT = bytes(0x1b, 0x61, 0);
const ALIGN_CENTER = bytes(0x1b, 0x61, 1);
const FEED_3 = bytes(0x1b, 0x64, 3);
const CUT = bytes(0x1d, 0x56, 0);
const LINE = bytes(0x0a);
const DOUBLE_SIZE = bytes(0x1d, 0x21, 0x11);
const DOUBLE_HEIGHT = bytes(0x1d, 0x21, 0x01);
const NORMAL_SIZE = bytes(0x1d, 0x21, 0);

const QR_LEVELS = { L: 0x30, M: 0x31, Q: 0x32, H: 0x33 };
const MAX_QR_BYTES = 0xffff - 3;

type QrOptions = { module?: number; ec?: keyof typeof QR_LEVELS };

const encoder = new TextEncoder();

/** A number that doesn't fit goes whole: "0.25 kg" is not 0.2. */
const cut = (text: string, length: number) =>
  text.length > length ? text.slice(0, Math.max(0, length + 1)).replace(/[\d.,]+$|.$/, '') : text;

/**
 * Describes a ticket step by step and gives the bytes that print it. Only its own operations issue
 * commands: texts are folded to printable characters first.
 */
export class EscPosBuilder {
  private readonly chunks: Uint8Array[] = [INIT];

  /** `cols` is how many characters fit on a line: 32 on paper of 58 mm, 48 on 80 mm. */
  constructor(readonly cols = 48) {}

  text(text: string) {
    return this.cmd(encoder.encode(foldToAscii(text)));
  }

  cmd(...chunks: Uint8Array[]) {
    this.chunks.push(...chunks);
    return this;
  }

  line(text = '') {
    return this.text(text).cmd(LINE);
  }

  emptyLine() {
    return this.cmd(LINE);
  }

  center(text: string) {
    return this.cmd(ALIGN_CENTER).line(text).cmd(ALIGN_LEFT);
  }

  centerBold(text: string) {
    return this.cmd(ALIGN_CENTER, BOLD_ON).text(text).cmd(BOLD_OFF, LINE, ALIGN_LEFT);
  }

  bigCenter(text: string) {
    return this.cmd(ALIGN_CENTER).big(text, true).cmd(ALIGN_LEFT);
  }

  centerTall(text: string) {
    return this.cmd(ALIGN_CENTER).tall(text, true).cmd(ALIGN_LEFT);
  }

  /** At double height, aligned like the line before. */
  tall(text: string, bold = false) {
    return this.sized(DOUBLE_HEIGHT, text, bold);
  }

  /** At double height and width, aligned like the line before. */
  big(text: string, bold = false) {
    return this.sized(DOUBLE_SIZE, text, bold);
  }

  /** White capitals on black, each text in rows of its own. */
  blackBand(...texts: string[]) {
    return this.cmd(encodeBlackBand(texts.map(foldToAscii), this.cols));
  }

  qr(data: string, { module = 6, ec = 'M' }: QrOptions = {}) {
    const stored = encoder.encode(data);
    // The length would start again at 0, and the printer take the rest of the data for commands.
    if (stored.length > MAX_QR_BYTES) return this;
    const length = stored.length + 3;
    return this.cmd(
      ALIGN_CENTER,
      bytes(0x1d, 0x28, 0x6b, 4, 0, 0x31, 0x41, 0x32, 0),
      bytes(0x1d, 0x28, 0x6b, 3, 0, 0x31, 0x43, Math.min(Math.max(module, 1), 16)),
      bytes(0x1d, 0x28, 0x6b, 3, 0, 0x31, 0x45, QR_LEVELS[ec]),
      bytes(0x1d, 0x28, 0x6b, length & 0xff, length >> 8, 0x31, 0x50, 0x30),
      stored,
      bytes(0x1d, 0x28, 0x6b, 3, 0, 0x31, 0x51, 0x30),
      LINE,
      ALIGN_LEFT,
    );
  }

  /** The right text is printed whole; the left one gets what is left of the line, and a blank ends it. */
  twoCol(left: string, right: string) {
    const end = foldToAscii(right);
    const width = Math.max(0, this.cols - end.length);
    return this.line(cut(foldToAscii(left), width - 1).padEnd(width) + end);
  }

  boldTwoCol(left: string, right: string) {
    return this.cmd(BOLD_ON).twoCol(left, right).cmd(BOLD_OFF);
  }

  boldLine(text: string) {
    return this.cmd(BOLD_ON).line(text).cmd(BOLD_OFF);
  }

  itemRow(name: string, quantity: number, price: string) {
    return this.twoCol(name, `x${formatMeasure(quantity)}  ${price}`);
  }

  divider(character = '-') {
    return this.line(character.repeat(this.cols));
  }

  cut() {
    return this.cmd(FEED_3, CUT);
  }

  build(): Uint8Array {
    const ticket = new Uint8Array(this.chunks.reduce((sum, { length }) => sum + length, 0));
    let end = 0;
    for (const chunk of this.chunks) {
      ticket.set(chunk, end);
      end += chunk.length;
    }
    return ticket;
  }

  private sized(size: Uint8Array, text: string, bold: boolean) {
    this.cmd(size);
    if (bold) this.cmd(BOLD_ON).text(text).cmd(BOLD_OFF);
    else this.text(text);
    return this.cmd(NORMAL_SIZE, LINE);
  }
}
