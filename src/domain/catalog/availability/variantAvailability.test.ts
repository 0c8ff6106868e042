/*
 * Checks which row stands for a product with several variants, and that a sale replaces only the
 * rows it touches. The rows are cast from a few fields, and toBe compares identity, not content.
 */
import {
  indexAvailabilityByProduct,
  indexWithoutLimits,
  type VariantAvailability,
} from './variantAvailability';
import { withoutSold } from './withoutSold';

// Null counts as unlimited, and on a tie such as 4 and 4 the first row stays.
test.each([
  [[3, null], 1],
  [[null, 5], 0],
  [[4, 2], 0],
  [[2, 4], 1],
  [[4, 4], 0],
])('of the variants with %p left, the product goes by number %p', (remaining, taken) => {
  const rows = remaining.map(
    (units, index) =>
      ({ productId: 'p', variantId: String(index), remaining: units }) as VariantAvailability,
  );
  expect(indexAvailabilityByProduct(rows).get('p')).toBe(rows[taken]);
});

test.each([
  ['refuses what has run out', indexAvailabilityByProduct],
  ['lets its stock go below zero', indexWithoutLimits],
])('where a branch %s, a sale redraws only what was sold', (_branch, indexOf) => {
  const rows = ['soup', 'cake'].map(
    (id) => ({ productId: id, variantId: `large ${id}`, remaining: 5 }) as VariantAvailability,
  );
  const before = indexOf(rows);
  const sold = [
    { productId: 'soup', quantity: 2 },
    { productId: 'cake', variantId: 'small cake', quantity: 1 },
    {
      productId: 'lunch',
      quantity: 1,
      bundleParts: [
        { productId: 'soup', quantity: 2, productNameSnapshot: 'Sopa', variantNameSnapshot: null },
      ],
    },
  ];
  const after = indexOf(withoutSold(rows, sold));
  // Of the 5 units, 2 go alone and 2 inside the lunch.
  expect(after.get('soup')?.remaining).toBe(1);
  // Selling the small cake leaves the row of the large one untouched.
  expect(after.get('cake')).toBe(before.get('cake'));
});
