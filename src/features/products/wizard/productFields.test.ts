/*
 * Checks how the form's fields are read from a stored product and turned into what is sent: a
 * whole new product, only the changes of an existing one, and the price for its first variant. The
 * rest covers the problems that block saving, from a missing price to an age or deposit out of
 * range. Most cases spread a few fields over SIMPLE, so a row shows just what matters to it.
 */
import type { Product, ProductVariant } from '@/domain/catalog/products/types';
import {
  changedPrice,
  changedProduct,
  NEW_PRODUCT,
  newProduct,
  type ProductFields,
  storedFields,
} from './productFields';
import { changedPriceProblem, pricingProblem, rulesProblem } from './productProblems';

const NO_PRICE = 'Ingresá un precio. Si no se cobra, escribí 0.';

/**
 * The spaces round the name show that it is trimmed before it is sent. The price stays empty as in
 * NEW_PRODUCT, so a case that needs one has to give it.
 */
const SIMPLE = { ...NEW_PRODUCT, name: ' Té ', productType: 'SIMPLE', sellMode: 'UNIT' } as const;

it('shows stored amounts in whole pesos', () => {
  const product = { name: 'Té', productType: 'SIMPLE', depositAmount: '1500.00' } as Product;
  // The cents tell rounding from stripping: 990.50 has to become 991, while its digits alone would
  // give 99050.
  const first = { price: '990.50', sellBy: 'UNIT', measureUnit: null } as ProductVariant;
  expect(storedFields(product, first)).toMatchObject({ depositAmount: '1500', price: '991' });
  expect(storedFields(product)).toMatchObject({ price: '', sellMode: 'UNIT', measureUnit: 'kg' });
});

// The last column holds what is sent besides the common part. A VARIANTED product drops its price,
// "18 años" is read by its digits as 18, and a description of one space is trimmed to nothing and
// left out. The deposit of 0 stays, because only null counts as empty.
test.each<[string, Partial<ProductFields>, object]>([
  ['sold by unit', { price: '1500' }, { price: 1500, sellBy: 'UNIT', measureUnit: null }],
  [
    'sold by weight',
    { sellMode: 'WEIGHT', measureUnit: 'g', price: '25' },
    { price: 25, sellBy: 'WEIGHT', measureUnit: 'g' },
  ],
  ['with variants', { productType: 'VARIANTED', price: '1500' }, {}],
  ['made of others', { productType: 'BUNDLE', price: '7500' }, { price: 7500 }],
  [
    'with rules',
    { productType: 'BUNDLE', ageRestriction: '18 años', depositAmount: '0', description: ' ' },
    { ageRestriction: 18, depositAmount: 0 },
  ],
])('a new product %s is sent without what is empty', (_kind, fields, sent) => {
  const { productType } = { ...SIMPLE, ...fields };
  const always = { productType, salesChannel: 'BOTH', isActive: true, requiresConfirmation: false };
  expect(newProduct({ ...SIMPLE, ...fields })).toEqual({ name: 'Té', ...always, ...sent });
});

it.each(['', '0'])(
  'clears what was emptied, an age of %j among it, and sends nothing that was not touched',
  (ageRestriction) => {
    // The deposit is set in the fields but not named in the changes, so it must not be sent. An
    // age of '' and one of '0' both come to 0, which is turned into null.
    const changes = { ageRestriction, description: '' };
    const fields = { ...SIMPLE, ...changes, depositAmount: '1500' };
    expect(changedProduct(fields, changes)).toEqual({ ageRestriction: null, description: null });
  },
);

// The variant gets its price as text, where a new product sends a number. An empty OPEN price
// becomes '0', and a new unit matters only under WEIGHT, so g under UNIT gives null.
test.each<[Partial<ProductFields>, object | null]>([
  [{ name: 'Mate' }, null],
  [{ price: '1500' }, { price: '1500', sellBy: 'UNIT', measureUnit: null }],
  [{ price: '0' }, { price: '0', sellBy: 'UNIT', measureUnit: null }],
  [
    { price: '', sellMode: 'OPEN' },
    { price: '0', sellBy: 'OPEN', measureUnit: null },
  ],
  [{ sellMode: 'UNIT' }, { sellBy: 'UNIT', measureUnit: null }],
  [{ measureUnit: 'g' }, null],
  [{ price: '1500', productType: 'VARIANTED' }, null],
])('the change %j tells the first variant %j', (changes, sent) => {
  expect(changedPrice({ ...SIMPLE, ...changes }, changes)).toEqual(sent);
});

// With null units only the missing price is checked, so a written 0 passes. With units, the
// quantity is checked first and then a price above 0 is required: '24' at price 0 is refused.
test.each<[Partial<ProductFields>, string | null, string | undefined]>([
  [{ productType: null }, null, 'Elige un tipo de producto para continuar.'],
  [{ sellMode: null }, null, 'Elige cómo se cobra este producto para continuar.'],
  [{}, null, NO_PRICE],
  [{ productType: 'BUNDLE', sellMode: null }, null, NO_PRICE],
  [{ productType: 'BUNDLE', sellMode: null, price: '7500' }, null, undefined],
  [{ price: '0' }, null, undefined],
  [{ sellMode: 'OPEN' }, null, undefined],
  [{ productType: 'VARIANTED', sellMode: null }, null, undefined],
  [{ price: '100' }, '0', undefined],
  [{ price: '100' }, '24.', undefined],
  [{ price: '100' }, '2.5', 'Ingresá una cantidad válida, mayor o igual a 0.'],
  [{ price: '100' }, '1000000000', 'La cantidad debe estar entre 0 y 999.999.999.'],
  [{ price: '0' }, '24', 'Agregá un precio de venta antes de registrar unidades.'],
])('%j with %j units: %s', (fields, units, text) => {
  expect(pricingProblem({ ...SIMPLE, ...fields }, units)?.text).toBe(text);
});

// Both limits are inclusive: 120 and 1000000 pass, and one more of either fails. Empty text counts
// as 0.
test.each([
  ['120', '1000000', undefined],
  ['121', '', 'Edad inválida (0–120).'],
  ['', '1000001', 'Depósito inválido.'],
])('an age of %p and a deposit of %p: %s', (ageRestriction, depositAmount, text) => {
  expect(rulesProblem({ ...SIMPLE, ageRestriction, depositAmount })?.text).toBe(text);
});

it('refuses a change that leaves no price, but for one that the cashier types', () => {
  const problemOf = (changes: Partial<ProductFields>) =>
    changedPriceProblem({ ...SIMPLE, ...changes }, changes)?.about;
  expect(problemOf({ price: '' })).toBe('price');
  // A new type counts as touching the price, so the empty one is refused; a new name alone leaves
  // it unchecked.
  expect(problemOf({ productType: 'SERVICE' })).toBe('price');
  expect(
    [{ name: 'Mate' }, { price: '0' }, { price: '', sellMode: 'OPEN' as const }].map(problemOf),
  ).toEqual([undefined, undefined, undefined]);
});
