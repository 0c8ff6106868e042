import {
  editOfShown,
  formatDecimalMoneyInput,
  formatMoneyInput,
  normalizeDecimalMoneyInput,
  readDecimalEdit,
  readDecimalMoneyEdit,
  readWholeEdit,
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
  ['1-5', '15', '15'],
  ['-', '-', ''],
  ['000', '0', '0'],
  ['05', '5', '5'],
  ['2.480,75', '248075', '248075'],
])('whole edit %p reads %p with negatives and %p without', (text, signed, unsigned) => {
  expect(readWholeEdit(text, true)).toBe(signed);
  expect(readWholeEdit(text, false)).toBe(unsigned);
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
  ['the last digit goes', '1.50', '1.500', '150'],
  ['a digit in the middle goes', '12.00', '12.500', '1200'],
  ['the decimal mark stays', '2.480,', '2.480,5', '2480.'],
  ['a typed decimal point counts', '1.', '1', '1.'],
  ['a digit is added to a thousand', '1.5007', '1.500', '15007'],
  ['a pasted amount counts', '3.25', '1.500', '3.25'],
])('decimal edit: %s', (_case, text, shown, value) => {
  expect(readDecimalEdit(text, shown)).toBe(value);
});

test.each([
  ['8.000', '8.000'],
  ['12.500.000', '12.500.000'],
  ['8.5', '8,5'],
  ['990,50', '990,50'],
  ['0.025', '0,025'],
])('the keys "%s" in pesos with decimals show "%s"', (keys, shown) => {
  const type = (before: string, key: string) =>
    formatDecimalMoneyInput(readDecimalMoneyEdit(before + key, before));
  expect([...keys].reduce(type, '')).toBe(shown);
});

it('leaves the decimals of a stored amount that is shortened', () => {
  expect(readDecimalMoneyEdit('8.000,123', '8.000,1234')).toBe('8000.123');
});

test.each([
  ['a second digit after a typed point', '1.25', '1,2', { text: '1.2', value: '1.2' }, '1,25'],
  ['three typed decimals', '1.250', '1,25', { text: '1.25', value: '1.25' }, '1,250'],
  ['two quick deletions', '1.5', '150', { text: '1.50', value: '150' }, '15'],
  ['an amount set by a button meanwhile', '50', '3.000', { text: '5', value: '5' }, '50'],
])('an edit older than what the field shows: %s', (_case, text, shown, last, meant) => {
  const value = shown === '3.000' ? '3000' : last.value;
  expect(editOfShown(text, shown, last, value)).toBe(meant);
});
