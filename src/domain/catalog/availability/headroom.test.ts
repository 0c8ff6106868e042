import { canAddUnits, remainingFor } from './headroom';

it('counts every line of a product against what the branch has left', () => {
  const index = new Map([
    ['cake', { remaining: 3 }],
    ['coffee', { remaining: null }],
    ['soup', { remaining: -1 }],
  ]);
  const cart = [
    { productId: 'cake', quantity: 1 },
    { productId: 'cake', quantity: 1 },
    { productId: 'coffee', quantity: 50 },
  ];
  expect(canAddUnits(cart, index, 'cake')).toBe(true);
  expect(canAddUnits(cart, index, 'cake', 2)).toBe(false);
  expect(canAddUnits(cart, index, 'soup')).toBe(false);
  expect(canAddUnits(cart, index, 'coffee')).toBe(true);
  expect(canAddUnits(cart, index, 'unknown')).toBe(true);
  expect(remainingFor(index, 'cake')).toBe(3);
});
