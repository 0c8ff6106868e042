/*
 * Turns the bytes of a ticket into one SVG. The parts that readPaper finds are drawn one by one,
 * each from its own top edge, and are then shifted down by the heights of those before. Every kind
 * of part answers its height together with its drawing, and that sum becomes the height of the
 * picture.
 */
import genMatrix from 'react-native-qrcode-svg/src/genMatrix';
import { dotAt } from './readBand';
import { CHARACTER_HEIGHT, type PaperPart, type Run, readPaper } from './readPaper';

const CHARACTER_WIDTH = 12;
const CUT_HEIGHT = 24;

/** A picture (SVG) of a ticket as it leaves the printer, one unit per dot. */
export function drawPaper(ticket: Uint8Array, cols: number): string {
  const width = cols * CHARACTER_WIDTH;
  // Grows while the parts are mapped, so it is the full height only once the map has finished.
  let top = 0;
  const drawn = readPaper(ticket, cols).map((part) => {
    const { height, content } = drawPart(part, width);
    const group = `<g transform="translate(0 ${top})">${content}</g>`;
    top += height;
    return group;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${top}" font-family="monospace" font-size="20">${drawn.join('')}</svg>`;
}

function drawPart(part: PaperPart, width: number) {
  if (part.kind === 'cut') {
    const content = `<path d="M0 ${CUT_HEIGHT / 2}h${width}" stroke="#888" stroke-dasharray="8"/>`;
    return { height: CUT_HEIGHT, content };
  }
  if (part.kind === 'stripe') {
    // A stripe has 24 rows of dots whatever its height, which is the paper feed and may differ.
    const rows = Array.from({ length: 24 }, (_, y) => blackRuns(part.columns, y));
    return { height: part.height, content: `<path d="${rows.join('')}"/>` };
  }
  if (part.kind === 'line') {
    // Counts one character a run, as readPaper makes them. Ten plain ones use 120 dots, so on 576
    // they start at 228 when centred.
    const used = part.runs.reduce((sum, { sx }) => sum + sx * CHARACTER_WIDTH, 0);
    const left = part.isCentered ? Math.floor((width - used) / 2) : 0;
    return { height: part.height, content: drawRuns(part.runs, left) };
  }
  const rows = genMatrix(part.data, part.level);
  const size = rows.length * part.module;
  const left = part.isCentered ? Math.floor((width - size) / 2) : 0;
  // Squares are one unit wide here; the scale around them makes each as large as the module.
  const squares = rows.flatMap((row, y) =>
    row.map((isBlack, x) => (isBlack ? `M${x} ${y}h1v1h-1z` : '')),
  );
  const content = `<path transform="translate(${left}) scale(${part.module})" d="${squares.join('')}"/>`;
  return { height: size, content };
}

function blackRuns(columns: Uint8Array, y: number) {
  let path = '';
  let start = 0;
  const width = columns.length / 3;
  // Goes one step past the last column, to close a run that touches the edge. Black dots 3 to 5
  // are drawn at x = 6, as three wide from 3.
  for (let x = 0; x <= width; x++) {
    if (x < width && dotAt([columns], x, y)) continue;
    if (x > start) path += `M${start} ${y}h${x - start}v1h${start - x}z`;
    start = x + 1;
  }
  return path;
}

function drawRuns(runs: readonly Run[], start: number) {
  let left = start;
  return runs
    .map(({ text, bold, sx, sy }) => {
      const weight = bold ? ' font-weight="bold"' : '';
      // SVG places text by its baseline, here at 0.8 of the character's height: 19.2 dots for a
      // plain one.
      const drawn = `<text transform="translate(${left} ${0.8 * sy * CHARACTER_HEIGHT}) scale(${sx} ${sy})"${weight}>${escaped(text)}</text>`;
      left += sx * CHARACTER_WIDTH;
      return drawn;
    })
    .join('');
}

const escaped = (text: string) =>
  text.replace(/[<&]/g, (sign) => (sign === '<' ? '&lt;' : '&amp;'));
