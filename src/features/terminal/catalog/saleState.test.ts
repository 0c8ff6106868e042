/*
 * Runs posBlock and feeds its result to spokenLabel, so that each row shows what blocks a product
 * and what a screen reader then says. The last test pairs the label of a count with its level
 * around the limits.
 */
import { type PosBlock, posBlock } from '@/domain/catalog/availability/posBlock';
import { spokenLabel, stockLabel, stockLevel } from './saleState';

const ON_SALE = { salesChannel: 'BOTH', isAvailableAtBranch: true } as const;
const MARKED = { ...ON_SALE, isAvailableAtBranch: false };
const ONLINE = { salesChannel: 'COMMERCE', isAvailableAtBranch: false } as const;

/** A screen reader has no other way to tell the price. */
const bread = {
  name: 'Pan',
  productType: 'SIMPLE',
  defaultPrice: '1200.00',
  sellBy: 'UNIT',
  measureUnit: null,
} as const;

// A count of 0 is a block and -2 isn't, so the label of the first comes from the block and that of
// the second from the count.
test.each<[Parameters<typeof posBlock>[0], number | null | undefined, PosBlock | null, string]>([
  [ON_SALE, undefined, null, 'Pan, $1.200'],
  [ON_SALE, null, null, 'Pan, $1.200'],
  [ON_SALE, 3, null, 'Pan, $1.200, quedan 3'],
  [ON_SALE, 0, 'sold-out', 'Pan, agotado en esta sucursal'],
  // The tap says how much there is, or what went wrong with the count.
  [ON_SALE, -2, null, 'Pan, agotado. Falta Harina'],
  [MARKED, 8, 'eighty-six', 'Pan, agotado en esta sucursal'],
  [ONLINE, 0, 'online-only', 'Pan, solo online'],
])('%j with %p left is blocked as %p and read as "%s"', (product, remaining, block, label) => {
  // No stock at all and a stock whose count is null both leave the count unspoken.
  const stock = remaining === undefined ? undefined : { remaining, limitingItemName: 'Harina' };
  expect(posBlock(product, stock)).toBe(block);
  expect(spokenLabel(bread, block, stock)).toBe(label);
});

test('a count tells when it runs low', () => {
  expect([-1, 0, 5, 6].map((left) => `${stockLabel(left)}: ${stockLevel(left)}`)).toEqual([
    'Agotado: out',
    'Agotado: out',
    'Quedan 5: low',
    'Quedan 6: ok',
  ]);
});
