import {
  editNumber,
  formatDecimalMoneyInput,
  formatMoneyInput,
  normalizeDecimalMoneyInput,
  readDecimalEdit,
  readWholeEdit,
  valueForKind,
} from './moneyInput';

test.each([
  ['2480135', '2.480.135'],
  ['-1500', '-1.500'],
  ['0012', '0.012'],
  ['-', '-'],
  ['', ''],
  [1500, '1.500'],
])('whole amount %p shows as %p', (value, shown) => {
  expect(formatMoneyInput(value)).toBe(shown);
});

test.each([
  ['2.480.1357', '24801357', '24801357'],
  ['-1.500', '-1500', '1500'],
  ['-', '-', ''],
  ['000', '0', '0'],
  ['05', '5', '5'],
  ['2.480,75', '2480', '2480'],
  ['12.900,00', '12900', '12900'],
])('whole edit %p reads %p with negatives and %p without', (text, signed, unsigned) => {
  expect(readWholeEdit(text, '', true)).toBe(signed);
  expect(readWholeEdit(text, '', false)).toBe(unsigned);
});

test.each([
  ['12.57', '12.500', '1257'],
  ['2.59', '2.500', '259'],
  ['12.5007', '12.500', '125007'],
  ['3.500', '12.500', '3500'],
])('%p, edited from %p in any place, reads %p', (text, shown, value) => {
  expect(readWholeEdit(text, shown)).toBe(value);
  expect(readDecimalEdit(text, shown)).toBe(value);
});

test.each([
  ['2.480,5', '2480.5', '2.480,5'],
  ['1,2,3', '12.3', '12,3'],
  ['1.5', '1.5', '1,5'],
  ['1.500', '1500', '1.500'],
  ['2.480.75', '2480.75', '2.480,75'],
  ['12.', '12.', '12,'],
  ['0.500', '0.500', '0,500'],
  [',5', '.5', ',5'],
  ['007,5', '7.5', '7,5'],
  ['1,000.50', '1.00050', '1,00050'],
  ['-3,5', '-3.5', '-3,5'],
  ['-', '-', '-'],
])('decimal text %p reads %p and shows as %p', (text, value, shown) => {
  expect(normalizeDecimalMoneyInput(text)).toBe(value);
  expect(formatDecimalMoneyInput(value)).toBe(shown);
});

test('with "," grouping the decimal mark is "."', () => {
  expect(normalizeDecimalMoneyInput('2,480.5', ',')).toBe('2480.5');
  expect(normalizeDecimalMoneyInput('1,5', ',')).toBe('1.5');
  expect(normalizeDecimalMoneyInput('1,500', ',')).toBe('1500');
  expect(formatDecimalMoneyInput('2480.5', ',')).toBe('2,480.5');
});

test.each([
  ['a digit in the middle goes', '12.00', '12.500', '1200'],
  ['an amount is pasted over another', '3.25', '1.500', '3.25'],
])('decimal edit: %s', (_case, text, shown, value) => {
  expect(readDecimalEdit(text, shown)).toBe(value);
});

test.each([
  ['a second digit after a typed point', '1.25', '1.2', '1.2', '1.25'],
  ['a third one', '1.250', '1.25', '1.25', '1250'],
  ['two quick deletions', '1.5', '1.50', '150', '15'],
  ['an amount set by a button meanwhile', '50', '5', '3000', '50'],
])('an edit older than what the field shows: %s', (_case, text, before, value, meant) => {
  const last = { text: before, value: value === '3000' ? '5' : value, isMarkOpen: true };
  const field = { value, shown: formatDecimalMoneyInput(value), read: readDecimalEdit };
  expect(editNumber(text, field, last).value).toBe(meant);
});

test('a refused sum that loses its sign keeps all of its digits', () => {
  const field = { value: '3500', shown: '3.500', read: readWholeEdit };
  const sum = editNumber('3.500+', field, null);
  const empty = { ...field, value: '', shown: '' };
  const refused = editNumber('3.500+1', field, sum);
  expect(refused).toMatchObject({ value: '', text: '3.500+1' });
  expect(editNumber('3.5001', empty, refused).value).toBe('35001');
});

test('a percentage that becomes an amount of pesos loses its decimals, and keeps them otherwise', () => {
  expect(['FIXED', 'PERCENT'].map((kind) => valueForKind(kind, '12.5'))).toEqual(['12', '12.5']);
});

/** As whole pesos and with decimals, when it is pasted into an empty field, or over all that one holds. */
test.each([
  ['1.000', '1000', '1000'],
  ['12.500.000', '12500000', '12500000'],
  ['8990.5', '8990', '8990.5'],
  ['8990.0', '8990', '8990.0'],
  ['8990.50', '8990', '8990.50'],
  ['1.200,5', '1200', '1200.5'],
  ['7554.621848739496', '7554', '7554.621848739496'],
  ['1234.567', '1234', '1234.567'],
  ['$ 8.990.-', '8990', '8990'],
  ['$12,900.00', '12900', '12900.00'],
])('a pasted %p reads %p, or %p with decimals', (text, whole, exact) => {
  const field = { value: '', shown: '' };
  expect(editNumber(text, { ...field, read: readWholeEdit }, null).value).toBe(whole);
  expect(editNumber(text, { ...field, read: readDecimalEdit }, null).value).toBe(exact);
});

test('an amount that is pasted over a longer one is no deletion', () => {
  const read = (text: string, value: string, last: Parameters<typeof editNumber>[2]) =>
    editNumber(text, { value, shown: formatMoneyInput(value), read: readWholeEdit }, last);
  const first = read('8990.50', '', null);
  expect(read('8990', first.value, first).value).toBe('8990');
});
