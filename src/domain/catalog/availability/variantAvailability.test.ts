import { indexAvailabilityByProduct, type VariantAvailability } from './variantAvailability';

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
