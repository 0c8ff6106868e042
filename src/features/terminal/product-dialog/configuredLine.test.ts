/*
 * Checks how the choices made in a product's dialog become a line of the cart, what each option on
 * it is charged, and whether the line can be turned back into the same choices. The cases share
 * one set of groups and build their lines through lineWith, which fills in whatever a case doesn't
 * change.
 */
import { groupOf, selectionOf } from '#tests/modifierGroups';
import { productNamed } from '#tests/productNamed';
import { draftItemPrice } from '@/domain/orders/linePrice';
import { buildModifierDraft } from './configuredLine';
import { optionCharges, selectionFromOptions } from './lineOptions';

/**
 * Groups that carry this share its 2 credits. With Queso and 2×Tomate, Queso takes one and the
 * first Tomate the other, so the second Tomate costs 700. The three free units that Agregados has
 * of its own don't come on top.
 */
const pool = { creditPoolId: 'a elección', creditPoolCredits: 2 };

/** A sandwich for $5.000. */
const groups = [
  groupOf('Salsas', ['Pebre 500', 'Ají 300', 'Sin_sal -200'], { freeIncludedQuantity: 1 }),
  groupOf('Agregados', ['Queso 1200', 'Palta 1500'], { ...pool, freeIncludedQuantity: 3 }),
  groupOf('Verduras', ['Tomate 700'], pool),
  groupOf('Quitar', ['Cebolla 999'], { ...pool, ingredientMode: true }),
  groupOf('Postre', ['Helado 900'], { creditPoolId: 'sin cupo' }),
];

const lineWith = (choices: Record<string, string>, changes = {}) =>
  buildModifierDraft({
    product: productNamed('Lomito', { id: 'sandwich', depositAmount: '500.00' }),
    unitPrice: '5000.00',
    groups,
    selection: selectionOf(choices),
    quantity: 1,
    notes: '',
    ...changes,
  });

// The charges stand in the order of the line: by group, then by choosing. For "Ají Pebre" the one
// free unit goes to Ají, Pebre adds its 500, and 5000 becomes 5500.
test.each<[string, Record<string, string>, charged: string, total: number]>([
  ['no options', {}, '', 5000],
  ['the first pick is free, not the first listed', { Salsas: 'Ají Pebre' }, '0 500', 5500],
  ['free units of one option', { Salsas: '3×Pebre' }, '1000', 6000],
  ['a free unit that would have lowered the price', { Salsas: 'Sin_sal' }, '0', 5000],
  ['two groups on one pool', { Verduras: '2×Tomate', Agregados: 'Queso' }, '0 700', 5700],
  ['what is left out uses up no credit', { Quitar: 'Cebolla', Agregados: '2×Palta' }, '0 0', 5000],
  ['a pool without credits', { Postre: 'Helado' }, '900', 5900],
  ['what is offered no more', { Salsas: 'Mostaza', Bordes: 'Relleno' }, '', 5000],
])('prices %s', (_case, choices, charged, total) => {
  const line = lineWith(choices);
  const charges = optionCharges(line.options, line.modifierFreeQuota, line.modifierFreePoolQuota);
  expect(charges.map(({ amount }) => amount).join(' ')).toBe(charged);
  expect(charges.map(({ included }) => included)).toEqual(charges.map(({ amount }) => !amount));
  // The total is worked out from the line and not from the charges above, so both ways of pricing
  // have to agree. The deposit of 500 is no part of it.
  expect(draftItemPrice(line).toNumber()).toBe(total);
});

it('writes a line that merges with its equal, and opens as it was chosen', () => {
  const choices = { Salsas: 'Ají Pebre', Agregados: '2×Palta', Quitar: 'Cebolla' };
  const line = lineWith(choices, {
    variant: { id: 'xl', name: 'XL' },
    notes: '  ',
    combo: { selections: [], summary: '', parts: [] },
  });
  expect(line).toMatchObject({
    variantId: 'xl',
    name: 'Lomito (XL)',
    notes: null,
    depositAmount: '500.00',
  });
  // A combo with nothing in it must leave its fields out altogether, not write them empty.
  expect(line).not.toHaveProperty('bundleComponentSelections');
  expect(line).not.toHaveProperty('bundleSummary');
  // Compared as text because toMatchObject and toEqual would accept the fields in another order.
  // The slice skips the two sauces. Cebolla is written with a price of 0 instead of 999, and
  // without a pool.
  expect(JSON.stringify(line.options.slice(2))).toBe(
    '[{"groupId":"Agregados","optionId":"Palta","name":"Palta","priceDelta":"1500","quantity":2,"creditPoolId":"a elección"},' +
      '{"groupId":"Quitar","optionId":"Cebolla","name":"Sin Cebolla","priceDelta":"0","quantity":1}]',
  );
  expect(selectionFromOptions(line.options)).toEqual(selectionOf(choices));
});
