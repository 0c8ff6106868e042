/*
 * Pins down the exact bytes that the ticket builder gives, so that a changed command or order of
 * commands fails here. `written` runs a few builder steps and turns their bytes into a string,
 * which the tables compare with escapes written out by hand. Black bands are compared dot by dot
 * once, then by their size and by the text that `paperText` reads back.
 */
import { paperText } from '#tests/paper/paperText';
import { BAND_FONT } from './bandFont';
import { encodeBlackBand } from './blackBand';
import { EscPosBuilder } from './EscPosBuilder';

type Write = (paper: EscPosBuilder) => EscPosBuilder;

const START = '\x1b@';

/**
 * Each byte becomes one character, so that '\x1b' in an expected text is one byte. The opening
 * command, first in each ticket, is cut off.
 */
const written = (write: Write, cols?: number) =>
  String.fromCharCode(...write(new EscPosBuilder(cols)).build()).slice(START.length);

it.each<[string, Write, string]>([
  ['a line', (paper) => paper.text('Té').line(' 1').line(), 'Te 1\n\n'],
  ['a centred line', (paper) => paper.center('A'), '\x1ba\x01A\n\x1ba\x00'],
  ['a bold title', (paper) => paper.centerBold('A'), '\x1ba\x01\x1bE\x01A\x1bE\x00\n\x1ba\x00'],
  ['a bold line', (paper) => paper.boldLine('A'), '\x1bE\x01A\n\x1bE\x00'],
  ['bold columns', (paper) => paper.boldTwoCol('A', '$1'), '\x1bE\x01A       $1\n\x1bE\x00'],
  ['a tall line', (paper) => paper.tall('A'), '\x1d!\x01A\x1d!\x00\n'],
  ['a big bold line', (paper) => paper.big('A', true), '\x1d!\x11\x1bE\x01A\x1bE\x00\x1d!\x00\n'],
  [
    'a tall title',
    (paper) => paper.centerTall('A'),
    '\x1ba\x01\x1d!\x01\x1bE\x01A\x1bE\x00\x1d!\x00\n\x1ba\x00',
  ],
  ['an item', (paper) => paper.itemRow('Torta', 1.5, '$9'), 'T x1.5  $9\n'],
  ['an item of 1.25', (paper) => paper.itemRow('A 1,25', 2, '$9'), 'A   x2  $9\n'],
  ['a right column without room', (paper) => paper.twoCol('A', '0123456789+'), '0123456789+\n'],
  ['the end', (paper) => paper.divider('=').cut(), '==========\n\x1bd\x03\x1dV\x00'],
])('writes %s', (_case, write, expected) => {
  // On ten columns "x1.5  $9" takes eight, so only the T of "Torta" fits before the blank.
  expect(written(write, 10)).toBe(expected);
});

it.each([
  ['¡Ñuñoa! “año” · 5 – 6…\u00a0🥑', 'Nunoa! "ano" - 5 - 6... '],
  ['½ pollo, 1½ kg de papas, ¼ lt', '1/2 pollo, 1 1/2 kg de papas, 1/4 lt'],
  ['N° 2 × 3, pisco 35°, 1º, m² y 10²', 'Nro. 2 x 3, pisco 35o, 1o, m2 y 10 2'],
  ['«Bœuf» d´Ossa −5 €', '"Boeuf" d\'Ossa -5 EUR'],
  ['Té 抹茶 ∞ 🚫maní ❤️', 'Te ?? ? NO mani '],
  ['Ana\x1bp\x00\x19\xfa\x1d\x7f', 'Anapu'],
  ['Sin sal\n\tPan aparte', 'Sin sal Pan aparte'],
  ['4:05\u202fp.\u00a0m.', '4:05 p. m.'],
])('prints %j with the characters that every printer has', (text, printed) => {
  // The \xfa among the control characters is also the letter ú, so a "u" stays of it.
  expect(written((paper) => paper.text(text))).toBe(printed);
});

it.each<[string, Parameters<EscPosBuilder['qr']>[1], string]>([
  ['ñandú', undefined, '\x06 \x31 \x0a\x00'],
  ['x'.repeat(300), { module: 20, ec: 'H' }, '\x10 \x33 \x2f\x01'],
  ['x', { module: 0, ec: 'L' }, '\x01 \x30 \x04\x00'],
])('writes a QR code', (data, options, expected) => {
  // The length counts three bytes more than the data, low byte first: "ñandú" has 7 in UTF-8,
  // which makes 10, and 300 make 303, or 2f 01.
  const [size, level, length] = expected.split(' ');
  const stored = Buffer.from(data).toString('latin1');
  expect(written((paper) => paper.qr(data, options))).toBe(
    `\x1ba\x01\x1d(k\x04\x001A2\x00\x1d(k\x03\x001C${size}\x1d(k\x03\x001E${level}` +
      `\x1d(k${length}1P0${stored}\x1d(k\x03\x001Q0\n\x1ba\x00`,
  );
});

it('prints no QR code whose end the printer would take for commands', () => {
  // These are 65,539 bytes in UTF-8. With the three more, two length bytes would hold just 6.
  expect(written((paper) => paper.qr(`${'x'.repeat(65_533)}\x1bp\x00\x19\xfa`))).toBe('');
});

it('draws bands dot by dot', () => {
  const black = '\xff'.repeat(3 * 384);
  // A lone dash is drawn large, 20 dots wide, which leaves 182 of the 384 on either side. Each
  // column of a stripe takes three bytes.
  const dash = `${'\xff'.repeat(3 * 182)}${'\xff\x81\xff'.repeat(20)}${'\xff'.repeat(3 * 182)}`;
  const stripes = [black, dash, black].map((dots) => `\x1b*!\x80\x01${dots}\n`);
  const band = Buffer.from(encodeBlackBand(['-'], 32)).toString('latin1');
  expect(band).toBe(`\x1ba\x00\x1b3\x18${stripes.join('')}\x1b2`);
});

it.each([
  [32, ['mesa 12'], 3482, ['[MESA 12]']],
  [48, ['Ñandú\t'], 5210, ['[NANDU]']],
  [32, ['para llevar luego'], 2324, ['[PARA LLEVAR LUEGO]']],
  [
    32,
    ['x'.repeat(33), '', 'sin sal'],
    2 * 2324 + 3482 - 16,
    [`[${'X'.repeat(32)}]`, '[X]', '[SIN SAL]'],
  ],
  [48, ['🥑', ''], 0, []],
])('prints on %i columns the band %j', (cols, texts, length, read) => {
  // On 32 columns a stripe takes 3 * 384 + 6 = 1158 bytes, and the whole band 8 more: three
  // stripes make 3482, two make 2324. Texts printed together share those 8, hence the 16 less.
  const ticket = new EscPosBuilder(cols).blackBand(...texts).build();
  expect(ticket.length - START.length).toBe(length);
  expect(paperText(ticket, cols)).toEqual(read);
});

it('has a letter of its own for every character of a band', () => {
  const characters = Array.from({ length: 0x7f - 0x20 }, (_, index) =>
    String.fromCharCode(0x20 + index),
  ).filter((character) => !/[a-z]/.test(character));
  const drawn = characters.map((character) => String(BAND_FONT[character]));
  // 95 printable characters without the 26 small letters, which a band turns into capitals, make
  // 69.
  expect(new Set(drawn).size).toBe(69);
  expect(drawn).not.toContain('undefined');
});
