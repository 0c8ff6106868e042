/*
 * Checks whether a cart leaves room for more of a product, first by product and then size by size.
 * A case of the table gives the stock rows, the cart, the size asked for (null for any), how many
 * more, and whether that is refused. It then runs again with the product sold without stock, where
 * nothing may be refused.
 */
import { canAddUnits, remainingFor } from './headroom';

it('counts every line of a product against what the branch has left', () => {
  // All three name the same ingredient, yet the cakes don't limit the soup: only sizes of one
  // product share an ingredient in this check.
  const rows = [
    { productId: 'cake', remaining: 3 },
    { productId: 'coffee', remaining: null },
    { productId: 'soup', remaining: -1 },
  ].map((row) => ({ ...row, variantId: `the only ${row.productId}`, limitingItemId: 'flour' }));
  const byProduct = new Map(rows.map((row) => [row.productId, row]));
  const cart = [
    { productId: 'cake', quantity: 1 },
    { productId: 'cake', quantity: 1 },
    { productId: 'coffee', quantity: 50 },
  ];
  const canAdd = (productId: string, units?: number) =>
    canAddUnits(cart, { byProduct, bySize: rows }, { productId }, units);
  expect(canAdd('cake')).toBe(true);
  // 2 in the cart and 2 more make 4 / (3 + 1), which is no longer below 1. One more gave 3 / 4.
  expect(canAdd('cake', 2)).toBe(false);
  // A negative rest counts as 0, so the first unit already gives 1 / (0 + 1).
  expect(canAdd('soup')).toBe(false);
  expect(canAdd('coffee')).toBe(true);
  expect(canAdd('unknown')).toBe(true);
  expect(remainingFor(byProduct, 'cake')).toBe(3);
});

/**
 * Unless a case names a keg, a size is its own limiting item and shares its stock with no other.
 */
const size = (variantId: string, remaining: number | null, limitingItemId = variantId) => ({
  productId: 'soda',
  variantId,
  remaining,
  limitingItemId,
});
const soda = (variantId: string, quantity: number) => ({ productId: 'soda', variantId, quantity });
/** Two sodas in each. */
const combo = (variantId: string, quantity: number) => ({
  productId: 'combo',
  quantity,
  bundleParts: [
    { ...soda(variantId, 2), productNameSnapshot: 'Bebida', variantNameSnapshot: variantId },
  ],
});

// Two halves and a pint take 2 / (4 + 1) + 1 / (2 + 1) = 0.73 of the keg, which fits; three halves
// and two pints take 0.6 + 0.67, which doesn't. Lines that name no size count for the size asked
// about alone, so 9 + 1 gives 10 / 11 and passes, while 10 + 1 gives 11 / 11 and is refused.
test.each([
  ['so many as there are', [size('cola', 3)], [combo('cola', 1)], 'cola', 1, false],
  ['more, beside a combo', [size('cola', 3)], [combo('cola', 1)], 'cola', 2, true],
  [
    'more, beside other lines',
    [size('cola', 3)],
    [soda('cola', 1), combo('cola', 1)],
    'cola',
    1,
    true,
  ],
  [
    'those of a size of its own',
    [size('cola', 3), size('lime', 3)],
    [combo('cola', 1)],
    'lime',
    3,
    false,
  ],
  ['any while one is left', [size('cola', 2), size('lime', 1)], [combo('cola', 1)], null, 1, false],
  ['any when none is left', [size('cola', 2), size('lime', 0)], [combo('cola', 1)], null, 1, true],
  [
    'a pint of the same keg',
    [size('half', 4, 'keg'), size('pint', 2, 'keg')],
    [soda('half', 2)],
    'pint',
    1,
    false,
  ],
  [
    'two, of an emptier one',
    [size('half', 4, 'keg'), size('pint', 2, 'keg')],
    [soda('half', 3)],
    'pint',
    2,
    true,
  ],
  [
    'all there is, in lines that name no size',
    [size('half', 10, 'keg'), size('pint', 10, 'keg')],
    [{ productId: 'soda', quantity: 9 }],
    null,
    1,
    false,
  ],
  [
    'more than that',
    [size('half', 10, 'keg'), size('pint', 10, 'keg')],
    [{ productId: 'soda', quantity: 10 }],
    null,
    1,
    true,
  ],
  [
    'one beside a size sold by weight',
    [size('jug', null, 'keg'), size('pint', 2, 'keg')],
    [soda('jug', 1)],
    'pint',
    2,
    false,
  ],
  ['what nobody counts', [size('cola', null)], [soda('cola', 50)], 'cola', 1, false],
  ['a size that nobody counts', [size('cola', 0)], [], 'lime', 1, false],
])('takes from the stock %s', (_what, bySize, lines, variantId, units, isRefused) => {
  const sold = { productId: 'soda', variantId };
  expect(canAddUnits(lines, { bySize, byProduct: new Map() }, sold, units)).toBe(!isRefused);
  // The flag must win over the rows, even where nothing remains.
  const unlimited = new Map([['soda', { remaining: 0, sellsWithoutStock: true }]]);
  expect(canAddUnits(lines, { bySize, byProduct: unlimited }, sold, units)).toBe(true);
});
