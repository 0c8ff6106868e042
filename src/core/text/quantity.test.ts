import {
  type Edit,
  editNumber,
  formatDecimalMoneyInput,
  formatMoneyInput,
  readDecimalEdit,
  readWholeEdit,
} from '../money/moneyInput';
import {
  formatQuantity,
  isWhole,
  plainQuantity,
  quantityKind,
  readQuantity,
  withUnit,
} from './quantity';

const quantityIn = (unit: string) => ({
  format: formatDecimalMoneyInput,
  read: (text: string, shown: string) => readQuantity(text, shown, quantityKind(unit)),
  unit,
});

/** As people meet them: a price, a cost with decimals, and quantities of three kinds. */
const FIELDS = [
  { format: formatMoneyInput, read: readWholeEdit },
  { format: formatDecimalMoneyInput, read: readDecimalEdit },
  quantityIn('kg'),
  quantityIn('g'),
  quantityIn('unidad'),
];

/** What every field shows in the end, when `edits` are made one after the other. "⌫" deletes. */
const shownAfter = (edits: readonly string[], stored = '') =>
  FIELDS.map(({ format, read }) => {
    let edit: Edit = { text: '', value: stored, isMarkOpen: false };
    for (const key of edits) {
      const shown = format(edit.value);
      const text = key === '⌫' ? shown.slice(0, -1) : shown + key;
      edit = editNumber(text, { value: edit.value, shown, read }, edit);
    }
    return format(edit.value);
  });

test.each([
  // Typed       price         cost          kg            g             unidades
  ['12500', '12.500', '12.500', '12.500', '12.500', '12.500'],
  ['1.000', '1.000', '1.000', '1,000', '1.000', '1.000'],
  ['1.250', '1.250', '1.250', '1,250', '1.250', '1.250'],
  ['12.500.000', '12.500.000', '12.500.000', '12.500.000', '12.500.000', '12.500.000'],
  ['1,5', '1', '1,5', '1,5', '1,5', '1,5'],
  ['1.5', '15', '1,5', '1,5', '1,5', '1,5'],
  ['3,475', '3.475', '3,475', '3,475', '3,475', '3,475'],
  ['12,345', '12.345', '12,345', '12,345', '12,345', '12,345'],
  ['1.200,5', '1.200', '1.200,5', '1.200,5', '1.200,5', '1.200,5'],
  ['1200,125', '1.200', '1.200,125', '1.200,125', '1.200,125', '1.200,125'],
  ['12.900,00', '12.900', '12.900,00', '12.900,00', '12.900,00', '12.900,00'],
  ['8990.50', '8.990', '8.990,50', '8.990,50', '8.990,50', '8.990,50'],
  ['7554.621', '7.554', '7.554,621', '7.554,621', '7.554,621', '7.554,621'],
  [',5', '5', ',5', ',5', ',5', ',5'],
  ['12,⌫5', '15', '125', '125', '125', '125'],
  ['0.025', '25', '0,025', '0,025', '0,025', '0,025'],
  ['8.5⌫400', '8.400', '8.400', '8,400', '8.400', '8.400'],
  ['1.500⌫', '150', '150', '1,50', '150', '150'],
])('the keys "%s"', (keys, ...shown) => {
  expect(shownAfter([...keys])).toEqual(shown);
});

test.each([
  // Pasted      price         cost          kg            g             unidades
  ['1.000', '1.000', '1.000', '1,000', '1.000', '1.000'],
  ['12.900,00', '12.900', '12.900,00', '12.900,00', '12.900,00', '12.900,00'],
  ['12900.00', '12.900', '12.900,00', '12.900,00', '12.900,00', '12.900,00'],
  ['1.200,5', '1.200', '1.200,5', '1.200,5', '1.200,5', '1.200,5'],
  ['1,200,000', '1.200.000', '1.200.000', '1.200.000', '1.200.000', '1.200.000'],
  ['12,900', '12.900', '12,900', '12,900', '12,900', '12,900'],
  ['$ 12,900.00', '12.900', '12.900,00', '12.900,00', '12.900,00', '12.900,00'],
  ['1,200,000.5', '1.200.000', '1.200.000,5', '1.200.000,5', '1.200.000,5', '1.200.000,5'],
])('a pasted "%s"', (text, ...shown) => {
  expect(shownAfter([text])).toEqual(shown);
});

const price = { format: formatMoneyInput, read: readWholeEdit, wholeOnly: 'Sin decimales' };

const WRITTEN_IN = [
  price,
  {
    ...price,
    read: (text: string, shown: string) => readWholeEdit(text, shown, true),
    allowNegative: true,
  },
  { format: formatDecimalMoneyInput, read: readDecimalEdit },
  quantityIn('kg'),
  { ...quantityIn('unidad'), wholeOnly: 'Sin decimales' },
];

/** What a form has in the end: a number, or nothing and a problem. */
function keptOf(edits: readonly string[]) {
  return WRITTEN_IN.map(({ format, ...field }) => {
    let edit: Edit = { text: '', value: '', isMarkOpen: false };
    for (const key of edits) {
      const text = (edit.written ? edit.text : format(edit.value)) + key;
      edit = editNumber(text, { ...field, value: edit.value, shown: format(edit.value) }, edit);
    }
    return edit.problem ? `✗${edit.value}` : edit.value;
  });
}

test.each([
  // Written: price, surcharge, cost, kg, unidades
  ['1 200', '1200', '1200', '1200', '1200', '1200'],
  ['$ 1.200.-', '1200', '1200', '1200', '1200', '1200'],
  ['1.200,-', '1200', '1200', '1200', '1200', '1200'],
  ['1.200 pesos', '1200', '1200', '1200', '✗', '✗'],
  ['3,5 kilos', '✗', '✗', '✗', '3.5', '✗'],
  ['12 UNIDADES', '✗', '✗', '✗', '✗', '12'],
  ['500 g', '✗', '✗', '✗', '✗', '✗'],
  ['10 mil', '✗', '✗', '✗', '✗', '✗'],
  ['5 lucas', '✗', '✗', '✗', '✗', '✗'],
  ['6 personas', '6', '6', '6', '✗', '✗'],
  ['10%', '✗', '✗', '✗', '✗', '✗'],
  ['1/2', '✗', '✗', '0.5', '0.5', '✗'],
  ['½', '✗', '✗', '0.5', '0.5', '✗'],
  ['1 1/2', '✗', '✗', '1.5', '1.5', '✗'],
  ['2½ kg', '✗', '✗', '✗', '2.5', '✗'],
  ['1/3', '✗', '✗', '✗', '✗', '✗'],
  ['5000/2', '✗', '✗', '✗', '✗', '✗'],
  ['2-3', '✗', '✗', '✗', '✗', '✗'],
  ['3500+1200', '✗', '✗', '✗', '✗', '✗'],
  ['18+', '18', '18', '18', '18', '18'],
  ['2x500', '✗', '✗', '✗', '✗', '✗'],
  ['-12', '✗', '-12', '✗', '✗', '✗'],
  ['−12', '✗', '-12', '✗', '✗', '✗'],
  ['- $1.500', '✗', '-1500', '✗', '✗', '✗'],
])('"%s", typed and pasted, is kept as it is meant or refused', (text, ...kept) => {
  expect(keptOf([...text])).toEqual(kept);
  expect(keptOf([text])).toEqual(kept);
});

test.each([
  ['12.5', '00', '12,500'],
  ['1500', '7', '15.007'],
  ['1500', '⌫', '150'],
  ['8000.25', '⌫', '8.000,2'],
])('a stored "%s", and then "%s", is "%s" wherever there are decimals', (stored, keys, shown) => {
  expect(new Set(shownAfter([...keys], stored).slice(1))).toEqual(new Set([shown]));
});

it('sends what is there of a half-typed quantity, and knows pieces by their lack of decimals', () => {
  expect(['1.', '.5', '1.250', '.', ''].map(plainQuantity)).toEqual(['1', '0.5', '1.25', '', '']);
  expect(['1.', '12.00', '3.5', ''].map(isWhole)).toEqual([true, true, false, true]);
});

it('writes stored quantities as they are typed', () => {
  expect(['1500.250', '2.000', '-0.5', '100', ''].map(formatQuantity)).toEqual([
    '1.500,25',
    '2',
    '-0,5',
    '100',
    '0',
  ]);
});

test.each([
  ['48', 'unidad', '48 unidades'],
  ['-1.000', 'caja', '-1 caja'],
  ['0.5', 'unidad', '0,5 unidades'],
  ['1500.250', 'kg', '1.500,25 kg'],
  ['2', '', '2'],
])('%s of "%s" reads %s', (quantity, unit, text) => {
  expect(withUnit(quantity, unit)).toBe(text);
});
