import { readBand } from './readBand';
import { type PaperPart, readPaper } from './readPaper';

/**
 * A ticket as lines of text: "[ORD: 12]" is a black band, "<…>" a QR code. Blanks around a line and
 * empty lines are left out.
 */
export function paperText(ticket: Uint8Array, cols: number): string[] {
  const lines: string[] = [];
  let stripes: Uint8Array[] = [];
  const endBand = () => {
    if (stripes.length) lines.push(...readBand(stripes).map((text) => `[${text}]`));
    stripes = [];
  };
  for (const part of readPaper(ticket, cols)) {
    if (part.kind === 'stripe') stripes.push(part.columns);
    else {
      endBand();
      lines.push(textOf(part));
    }
  }
  endBand();
  return lines.filter(Boolean);
}

function textOf(part: Exclude<PaperPart, { kind: 'stripe' }>) {
  if (part.kind === 'qr') return `<${part.data}>`;
  if (part.kind === 'cut') return '✂';
  return part.runs
    .map(({ text }) => text)
    .join('')
    .trim();
}
