/*
 * Checks what number a field holds after typing, pasting and deleting. `keptOf` plays a field: it
 * formats the value, applies a key to the text on show and hands the result to `editNumber`
 * together with the edit before. The tables run the same keys through several kinds of field,
 * since one text may be thousands in one and decimals in another. The last tests call `editNumber`
 * directly, with a shown text and an earlier edit that they set themselves.
 */
import { quantityKind, readQuantity } from '../text/quantity';
import { type Edit, editNumber, readDecimalEdit } from './editNumber';
import { formatDecimalMoneyInput, formatMoneyInput } from './moneyInput';

const quantityIn = (unit: string) => ({
  format: formatDecimalMoneyInput,
  // Takes the place of `readDecimalEdit`, so that "1.000" can be 1.000 kg while it is 1000 g.
  read: (text: string, shown: string) => readQuantity(text, shown, quantityKind(unit)),
  unit,
});

/**
 * With `wholeOnly` set, edits go through the reading of whole numbers, and this text is also the
 * problem given when decimals are refused.
 */
const price = { format: formatMoneyInput, wholeOnly: 'Sin decimales' };
const cost = { format: formatDecimalMoneyInput };

/** As people meet them. */
const FIELDS = [
  price,
  { ...price, allowNegative: true },
  cost,
  quantityIn('kg'),
  quantityIn('g'),
  { ...quantityIn('unidad'), wholeOnly: 'Sin decimales' },
];

/** What each field holds when `edits` are made one after the other, or "✗" and nothing. "⌫" deletes. */
const keptOf = (edits: readonly string[], stored = '', fields: readonly Kind[] = FIELDS) =>
  fields.map(({ format, ...field }) => {
    // Its value has to equal the stored one, as `editNumber` ignores a last edit that left another
    // value.
    let edit: Edit = { text: '', value: stored, isMarkOpen: false };
    for (const key of edits) {
      const shown = format(edit.value);
      // While `written` is set, the field shows the raw text. In a price, the comma of "1,"
      // changes no value, but it must still stand there when 5 comes, or "1,5" would become 15.
      const before = edit.written ? edit.text : shown;
      const text = key === '⌫' ? before.slice(0, -1) : before + key;
      edit = editNumber(text, { ...field, value: edit.value, shown }, edit);
    }
    // A refused edit has an empty value, so "✗" stands alone. If digits were left in it, they
    // would show up behind the mark and fail the row.
    return edit.problem ? `✗${edit.value}` : edit.value;
  });

type Kind = Omit<Parameters<typeof editNumber>[1], 'value' | 'shown'> & {
  format: (value: string) => string;
};

// The columns follow the order of `FIELDS`. "12,900" shows the main divide: fields without
// decimals take the comma for grouping and hold 12900, the others hold 12.900.
test.each([
  // Written       price      surcharge  cost       kg         g          unidades
  ['12500', '12500', '12500', '12500', '12500', '12500', '12500'],
  ['1.000', '1000', '1000', '1000', '1.000', '1000', '1000'],
  ['12.500.000', '12500000', '12500000', '12500000', '12500000', '12500000', '12500000'],
  ['12,900', '12900', '12900', '12.900', '12.900', '12.900', '12900'],
  ['1,5', '✗', '✗', '1.5', '1.5', '1.5', '✗'],
  ['1.5', '✗', '✗', '1.5', '1.5', '1.5', '✗'],
  ['1.200,5', '✗', '✗', '1200.5', '1200.5', '1200.5', '✗'],
  ['8990.50', '✗', '✗', '8990.50', '8990.50', '8990.50', '✗'],
  ['7554.621', '✗', '✗', '7554.621', '7554.621', '7554.621', '✗'],
  ['1,200.5', '✗', '✗', '1200.5', '1200.5', '1200.5', '✗'],
  ['12,5,', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['12,5,3', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['1200,125', '✗', '✗', '1200.125', '1200.125', '1200.125', '✗'],
  ['0.025', '✗', '✗', '0.025', '0.025', '0.025', '✗'],
  [',5', '✗', '✗', '.5', '.5', '.5', '✗'],
  ['12.900,00', '12900', '12900', '12900.00', '12900.00', '12900.00', '12900'],
  ['12900.00', '12900', '12900', '12900.00', '12900.00', '12900.00', '12900'],
  ['1 200', '1200', '1200', '1200', '1200', '1200', '1200'],
  ['12 000', '12000', '12000', '12000', '12000', '12000', '12000'],
  [' 12 ', '12', '12', '12', '12', '12', '12'],
  ['$ 1.200.-', '1200', '1200', '1200', '1200', '1200', '1200'],
  ['1.200,-', '1200', '1200', '1200', '1200', '1200', '1200'],
  ['1.200 pesos', '1200', '1200', '1200', '✗', '✗', '✗'],
  ['3,5 kilos', '✗', '✗', '✗', '3.5', '✗', '✗'],
  ['12 UNIDADES', '✗', '✗', '✗', '✗', '✗', '12'],
  ['500 g', '✗', '✗', '✗', '✗', '500', '✗'],
  ['10 mil', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['5 lucas', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['12 MM', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['20 dólares', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['1e3', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['٣', '', '', '', '', '', ''],
  ['10%', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['1/2', '✗', '✗', '0.5', '0.5', '0.5', '✗'],
  ['½', '✗', '✗', '0.5', '0.5', '0.5', '✗'],
  ['1 1/2', '✗', '✗', '1.5', '1.5', '1.5', '✗'],
  ['2½ kg', '✗', '✗', '✗', '2.5', '✗', '✗'],
  ['1/3', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['5000/2', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['2-3', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['3500+1200', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['18+', '18', '18', '18', '18', '18', '18'],
  ['2x500', '✗', '✗', '✗', '✗', '✗', '✗'],
  ['-12', '✗', '-12', '✗', '✗', '✗', '✗'],
  ['−12', '✗', '-12', '✗', '✗', '✗', '✗'],
  ['- $1.500', '✗', '-1500', '✗', '✗', '✗', '✗'],
])('"%s", typed and pasted, is kept as it is meant or refused', (text, ...kept) => {
  // Typing passes through unfinished texts that a paste skips, and both have to end with the same
  // value.
  expect(keptOf([...text])).toEqual(kept);
  expect(keptOf([text])).toEqual(kept);
});

test.each([
  // Stored, edits: price, cost, kg, unidades
  ['', '8.5⌫400', '8400', '8400', '8.400', '8400'],
  ['', '12,⌫5', '125', '125', '125', '125'],
  ['', '1.500⌫', '150', '150', '1.50', '150'],
  ['1500', '7', '15007', '15007', '15007', '15007'],
  ['1500', '⌫', '150', '150', '150', '150'],
  ['1500', ',5⌫⌫7', '15007', '15007', '15007', '15007'],
  ['500', '.000', '500000', '500000', '500.000', '500000'],
])('of a stored "%s", the keys "%s" make a number of this size', (stored, keys, ...kept) => {
  // With 1500 stored, a price refuses "1.500,5" and holds nothing. The refused edit remembers the
  // number it began with, so deleting back to "1.500" gives 1500 again, and 7 makes it 15007.
  const fields = [FIELDS[0], FIELDS[2], FIELDS[3], FIELDS[5]] as Kind[];
  expect(keptOf([...keys], stored, fields)).toEqual(kept);
});

test('whoever groups pesos or pieces with commas goes on with them', () => {
  const whole = [price, { ...quantityIn('unidad'), wholeOnly: 'Sin decimales' }];
  // After "1,200" the field shows "1.200", so the next comma is read as another point. In
  // "12,900,00" the last zeros can go without loss, which leaves 12900; in "1,200,50" the 50 would
  // get lost, so it is refused.
  const kept = ['1,200,000', '12,900,00', '1,200,50'].map((keys) => keptOf([...keys], '', whole));
  expect(kept).toEqual([
    ['1200000', '1200000'],
    ['12900', '12900'],
    ['✗', '✗'],
  ]);
});

test.each([
  ['%', ['10%', '10 %', '10 por ciento'], ['10 días']],
  ['días', ['10 días', '10 dia'], ['10 semanas', '10 meses']],
  ['minutos', ['10 min', '10 minutos'], ['10 h', '10 mes']],
  ['horas', ['10 h', '10 hrs', '10 horas'], ['10 min', '10:30']],
  ['puntos', ['10 pts', '10 puntos'], ['10%']],
  ['kg', ['10 kg', '10 kilos'], ['10 g']],
])('a field of %s knows its unit as people write it, and no other', (unit, known, others) => {
  const kept = (text: string) => keptOf([text], '', [quantityIn(unit)])[0];
  expect(known.map(kept)).toEqual(known.map(() => '10'));
  // Another unit is refused, not converted: "10 g" is neither 10 nor 0.01 in a field of kg.
  expect(others.map(kept)).toEqual(others.map(() => '✗'));
});

/** Pasted into an empty field, or over all that one holds. */
test.each([
  ['$12,900.00', '12900', '12900.00'],
  ['1,200,000', '1200000', '1200000'],
  ['1,200,000.5', '✗', '1200000.5'],
  ['7554.621848739496', '✗', '7554.621848739496'],
  ['1234.567', '✗', '1234.567'],
])('a pasted %p reads %p as a price, and %p as a cost', (text, ...kept) => {
  // The point in "1234.567" stands behind four digits and can't group, so a cost reads it as a
  // decimal comma, while a price refuses the decimals.
  expect(keptOf([text], '', [price, cost])).toEqual(kept);
});

test.each([
  ['the last digits are typed over', '12.57', '12.500', '1257'],
  ['one is put between them', '12.5007', '12.500', '125007'],
  ['the first one goes', '2.500', '12.500', '2500'],
  ['one in the middle goes', '12.00', '12.500', '1200'],
])('the points that a field shows still group when %s', (_case, text, shown, value) => {
  const field = { value: shown.replace('.', ''), shown };
  // Without a last edit, only the comparison with `shown` tells that a point is an old one.
  // "12.57" shares "12.5" with "12.500", so its point goes and 1257 is left.
  expect([price, cost].map((kind) => editNumber(text, { ...field, ...kind }, null).value)).toEqual([
    value,
    value,
  ]);
});

test.each([
  ['a second digit after a typed point', '1.25', '1.2', '1.2', '1.25'],
  ['a third one', '1.250', '1.25', '1.25', '1250'],
  ['two quick deletions', '1.5', '1.50', '150', '15'],
  ['an amount set by a button meanwhile', '50', '5', '3000', '50'],
])('an edit older than what the field shows: %s', (_case, text, before, value, meant) => {
  // Only in the row with 3000 does the last edit hold another value than the field. It is ignored
  // there, so "50" is read as it stands instead of adding its 0 to the 3000.
  const last = { text: before, value: value === '3000' ? '5' : value, isMarkOpen: true };
  const field = { value, shown: formatDecimalMoneyInput(value), read: readDecimalEdit };
  // In the first row the field already shows a comma, but the key was added to "1.2". The 5 is
  // moved behind what is shown, and the open mark is read as the point that was typed.
  expect(editNumber(text, field, last).value).toBe(meant);
});

test('a refused sum that loses its sign keeps all of its digits', () => {
  const field = { ...price, value: '3500', shown: '3.500' };
  const sum = editNumber('3.500+', field, null);
  // After the refusal the field itself is empty, so the 3500 it began with is known only from the
  // refused edit.
  const empty = { ...field, value: '', shown: '' };
  const refused = editNumber('3.500+1', field, sum);
  expect(refused).toMatchObject({ value: '', text: '3.500+1' });
  // The point is recognised as the one of "3.500" and dropped. Read afresh, "3.5001" would be
  // refused as no whole number.
  expect(editNumber('3.5001', empty, refused).value).toBe('35001');
});

test('an amount that is pasted over a longer one is no deletion', () => {
  const paste = (text: string, value: string, last: Edit | null) =>
    editNumber(text, { ...price, value, shown: formatMoneyInput(value) }, last);
  const first = paste('8990.50', '', null);
  // "8990" begins like the refused text, but it is read against the empty field from before that
  // paste, so its four digits are the whole amount.
  expect(paste('8990', first.value, first).value).toBe('8990');
});
