/*
 * Checks how groupSellable turns variants into products and sorts these into its three lists,
 * including the limit of ten, the order and unknown products.
 */
import { groupSellable } from './sellableProducts';

/**
 * Not in alphabetical order, so a sorted result can't come from this list by accident.
 */
const products = ['Ñoquis', 'Nachos', 'Arepa'].map((name) => ({ id: name, name }));

const variant = (productId: string, remaining: number | null, index = 0) => ({
  variantId: `${productId} ${index}`,
  productId,
  remaining,
  limitingItemId: `item ${index}`,
  limitingItemName: 'Harina',
  limitingItemUnit: 'kg',
});

const listed = (rows: ReturnType<typeof variant>[]) => {
  const names = (list: { productName: string; remaining: number | null }[]) =>
    list.map(({ productName, remaining }) => `${productName} ${remaining}`);
  const { agotados, porAgotarse, porPeso } = groupSellable(rows, products);
  return [names(agotados), names(porAgotarse), names(porPeso)];
};

// The numbers are the units left of each variant of one product, which is listed once. Order
// matters beside a null: [3, null] stays 3, and [null, 5] stays null instead of becoming 5.
test.each([
  ['less counts', [4, 2], [[], ['Arepa 2'], []]],
  ['a ceiling stays', [3, null], [[], ['Arepa 3'], []]],
  ['no ceiling stays', [null, 5], [[], [], ['Arepa null']]],
  ['ten are enough', [10], [[], [], []]],
])('of several variants %s: %p', (_rule, remaining, lists) => {
  expect(listed(remaining.map((units, index) => variant('Arepa', units, index)))).toEqual(lists);
});

it('knows plenty of everything from having no recipes', () => {
  expect(groupSellable([variant('Arepa', 10)], products).hasRecipes).toBe(true);
  expect(groupSellable([], products).hasRecipes).toBe(false);
});

it('sorts by what is left, then by name, and skips products that nobody knows', () => {
  // The product '?' is missing from products and drops out; -1 comes before 0, and the two zeros
  // go by name.
  const rows = [variant('Ñoquis', 0), variant('Arepa', -1), variant('Nachos', 0), variant('?', 0)];
  expect(listed(rows)[0]).toEqual(['Arepa -1', 'Nachos 0', 'Ñoquis 0']);
});
