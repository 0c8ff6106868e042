/*
 * Feeds one cart line and made-up order lines to `bookedPrices`, checking which prices it takes
 * over from the server and when a difference counts as mere rounding.
 */
import type { DraftItem, PosOrderItem } from '@/domain/orders/types';
import { bookedPrices } from './bookedPrices';

const cheese = { groupId: 'g', optionId: 'cheese', name: 'Queso', priceDelta: '500', quantity: 2 };
/**
 * One of two cheese portions is paid, so the line costs (5000 + 500) × 2 = 11000.
 */
const burger = {
  localId: 'line',
  productId: 'burger',
  name: 'Hamburguesa',
  quantity: 2,
  unitPrice: '5000.00',
  // One portion of cheese is free.
  options: [cheese, { ...cheese, optionId: 'onion', name: 'Sin cebolla', priceDelta: '0' }],
  modifierFreeQuota: { g: 1 },
} as unknown as DraftItem;

/**
 * The removal carries a price of 300 here, yet the corrected line must keep the cart's 0 for it.
 */
const booked = (unitPrice: string, cheesePrice: string, lineTotal: string) =>
  ({
    productId: 'burger',
    unitPrice,
    lineTotal,
    options: [
      { modifierOptionId: 'cheese', unitPrice: cheesePrice, isRemoval: false },
      { modifierOptionId: 'onion', unitPrice: '300.00', isRemoval: true },
    ],
  }) as unknown as PosOrderItem;

// A total of 1.00 doesn't match the repriced 13000, and two order lines against one cart line end
// the comparison early: both give no correction.
it.each([
  ['the same prices', [booked('5000.00', '500.00', '11000.00')], []],
  ['a dearer burger', [booked('6000.00', '500.00', '13000.00')], [['6000.00', '500.00', '0']]],
  ['dearer cheese', [booked('5000.00', '800.00', '11600.00')], [['5000.00', '800.00', '0']]],
  ['something that no price explains', [booked('6000.00', '500.00', '1.00')], []],
  ['an account that had lines before', [booked('6000.00', '500.00', '13000.00'), burger], []],
])('takes over what was booked: %s', (_case, items, expected) => {
  const corrections = bookedPrices([burger], { items: items as PosOrderItem[] });
  const prices = corrections.map(({ unitPrice, options }) => [
    unitPrice,
    ...options.map(({ priceDelta }) => priceDelta),
  ]);
  expect(prices).toEqual(expected);
});

// The cart's total is 8591.40. A difference of 0.60 is below the quantity of 2, so it is rounding;
// 2.60 isn't.
it.each([
  ['4296.00', '8592.00', true],
  ['4297.00', '8594.00', false],
])(
  'two portions at $4.295,7 that are booked at %s: only rounded',
  (unitPrice, lineTotal, isRounding) => {
    const portions = { ...burger, options: [], unitPrice: '4295.70' };
    const item = { productId: 'burger', unitPrice, lineTotal } as PosOrderItem;
    expect(bookedPrices([portions], { items: [item] })).toMatchObject([{ unitPrice, isRounding }]);
  },
);
