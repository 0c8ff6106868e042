/*
 * Checks what returned units are worth against orders whose sums can be worked out by hand.
 * `worthOf` completes a partial order, adds the payments and calls `worthOfUnits`; the first table
 * then compares both `worth` and `most`. The later tests pass earlier refunds in as `givenBack`,
 * to show that rounded refunds still add up to what was paid.
 */
import { toDecimal } from '@/core/money/money';
import type { PosOrder, PosOrderItem } from '@/domain/orders/types';
import { type ReturnedUnits, worthOfUnits } from './worthOfUnits';

/**
 * `lineTotal` covers the whole quantity, so two soups for 3000 are 1500 apiece. The id doubles as
 * the product id, which lets `taxRateOf` pick a rate by the dish's name.
 */
const line = (id: string, quantity: number, lineTotal: string, discountTotal?: string) =>
  ({ id, productId: id, quantity, lineTotal, discountTotal }) as PosOrderItem;

const LUNCH = [line('soup', 2, '3000.00'), line('coffee', 1, '990.00')];

/** Paid, and returned as far as `givenBack` says. */
function worthOf(order: Partial<PosOrder>, units: ReturnedUnits, paid = 99_990, givenBack = 0) {
  return worthOfUnits({ discountTotal: '0.00', ...order } as PosOrder, units, {
    // These rates matter for orders made with `onTop`: without 'EXCLUSIVE' the tax on top counts
    // as zero, whatever the catalogue says.
    taxRateOf: (productId) => (productId === 'salad' ? 0 : 19),
    givenBack: toDecimal(givenBack),
    left: toDecimal(paid).minus(givenBack),
  });
}

const onTop = (taxTotal: string, ...items: PosOrderItem[]) =>
  ({ items, taxTotal, taxModeSnapshot: 'EXCLUSIVE' }) as const;

// Without a fifth entry, `most` has to equal `worth`. In the case of a tenth off, the lines net
// 8000 and 2000 and the order's own discount is 1000, so 9000 of 10000 was paid. Two steaks then
// come to 7200 and one to 3600; had the beer earned the discount, it would be 4000.
test.each<[string, Partial<PosOrder>, ReturnedUnits, worth: number, most?: number]>([
  ['whole lines, with their options', { items: LUNCH }, { soup: 2, coffee: 1 }, 3990],
  ['one unit of two', { items: LUNCH }, { soup: 1, coffee: 0 }, 1500],
  [
    'a line that was cheaper',
    { items: [line('steak', 3, '4500.00', '1000.00')], discountTotal: '1000.00' },
    { steak: 1 },
    1167,
  ],
  [
    'a tenth off the whole order, besides a cheaper line',
    {
      items: [line('steak', 2, '9000.00', '1000.00'), line('beer', 1, '2000.00')],
      discountTotal: '2000.00',
    },
    { steak: 1 },
    3600,
    // The discount may have been one on beer.
    4000,
  ],
  [
    'more than is left after what was taken off the others',
    { items: LUNCH, discountTotal: '1000.00' },
    { soup: 2 },
    2248,
    2990,
  ],
  ['tax on top', onTop('758.00', ...LUNCH), { soup: 2 }, 3570],
  [
    'a salad without tax',
    onTop('1501.00', line('salad', 1, '3900.00'), line('steak', 1, '7900.00')),
    { salad: 1 },
    3900,
  ],
  [
    'the dish beside it',
    onTop('1501.00', line('salad', 1, '3900.00'), line('steak', 1, '7900.00')),
    { steak: 1 },
    9401,
  ],
  [
    'a dish beside one that was cheaper, and taxed before that',
    {
      ...onTop('1482.00', line('soup', 1, '3900.00'), line('beer', 1, '3900.00', '1000.00')),
      discountTotal: '1000.00',
    },
    { soup: 1 },
    4641,
  ],
  [
    'a dish whose tax was another one when it was sold',
    onTop('1180.00', line('salad', 1, '3900.00'), line('steak', 1, '7900.00')),
    { salad: 1 },
    3900,
    5080,
  ],
  [
    'a bottle, with its deposit, which no discount touches',
    {
      items: [{ ...line('cola', 2, '5000.00'), depositTotal: '1000.00' }, LUNCH[1] as PosOrderItem],
      discountTotal: '599.00',
      depositTotal: '1000.00',
    },
    { cola: 1 },
    2750,
    3000,
  ],
  [
    'a bottle, where only the order tells its deposits',
    { items: [line('cola', 2, '5000.00')], depositTotal: '1000.00' },
    { cola: 1 },
    2500,
    3500,
  ],
  ['something that was free', { items: [line('bread', 1, '500.00', '500.00')] }, { bread: 1 }, 0],
])('what was paid for %s', (_case, order, units, worth, most = worth) => {
  expect(worthOf(order, units)).toEqual({ worth, most });
});

// A third of 8500 rounds to 2833, so the last beer gets 8500 − 5666 = 2834. A sixth rounds up to
// 1417, so the last of six gets less: 8500 − 7085 = 1415.
test.each([
  ['three beers', [line('beer', 3, '8500.00')], 8500, [2833, 2833, 2834]],
  [
    'three beers, while the soup stays',
    [line('beer', 3, '8500.00'), ...LUNCH],
    12490,
    [2833, 2833, 2834],
  ],
  ['six coffees', [line('beer', 6, '8500.00')], 8500, [1417, 1417, 1417, 1417, 1417, 1415]],
])('%s that go back one by one make what was paid for them', (_case, items, paid, expected) => {
  const refunds: number[] = [];
  for (const _unit of expected) {
    // `worthOfUnits` remembers nothing between calls, so the sum of the earlier refunds has to be
    // handed in again.
    const givenBack = refunds.reduce((sum, refund) => sum + refund, 0);
    refunds.push(worthOf({ items }, { beer: 1 }, paid, givenBack).worth);
  }
  expect(refunds).toEqual(expected);
});

// 9656 is the soup's 3000, the coffee's 990 and two beers at 2833. That exceeds the beer line's
// own 8500, so the odd peso can only be found through `left`: 12490 − 9656 = 2834.
test('the last of an order gives back what rounding has left of the others', () => {
  // The soup went back between the beers.
  expect(
    worthOf({ items: [line('beer', 3, '8500.00'), ...LUNCH] }, { beer: 1 }, 12_490, 9656).worth,
  ).toBe(2834);
});
