/*
 * Checks the totals of one dinner for two, and how they divide between the guests, under several
 * discounts and with tax included or on top.
 */
import type { Adjustment, Order, OrderItem } from '../records/sales';
import { totalsOf } from './pricing';
import { sharesOf } from './splitBook';

/**
 * The cast leaves out the fields of an adjustment that the sums don't read.
 */
const off = (value: number, orderItemId: string | null, mode: Adjustment['mode'] = 'FIXED') =>
  ({ type: 'DISCOUNT', mode, value: String(value), orderItemId }) as Adjustment;

/** Ana had a dish for 8900, Beto one for 4100. */
const dinner = (adjustments: Adjustment[], taxModeSnapshot: Order['taxModeSnapshot']) =>
  ({
    items: [
      { id: 'ana', lineTotal: '8900', depositTotal: '0' },
      { id: 'beto', lineTotal: '4100', depositTotal: '0' },
    ] as OrderItem[],
    adjustments,
    deliveryFee: '0',
    taxRate: 19,
    taxModeSnapshot,
  }) as Order;

// With tax on top, 13000 + 2470 tax − 4450 discount = 11020. The shares follow what each dish is
// sold for: 11020 × 4450 / 8550 = 5735.6, so Ana pays 5736 and Beto the other 5284.
it.each([
  ['no discount', [], 'INCLUSIVE', '13000.00', '2075.63', [8900, 4100]],
  ["Ana's dish at half price", [off(4450, 'ana')], 'INCLUSIVE', '8550.00', '1365.13', [4450, 4100]],
  [
    'a tenth off everything',
    [off(10, null, 'PERCENT')],
    'INCLUSIVE',
    '11700.00',
    '1868.07',
    [8010, 3690],
  ],
  [
    "Ana's dish for nothing, and half of the order off",
    [off(100, 'ana', 'PERCENT'), off(2050, null)],
    'INCLUSIVE',
    '2050.00',
    '327.31',
    [0, 2050],
  ],
  ['everything free', [off(13_000, null)], 'INCLUSIVE', '0.00', '0.00', [0, 0]],
  ['tax on top', [off(4450, 'ana')], 'EXCLUSIVE', '11020.00', '2470.00', [5736, 5284]],
] as const)('%s', (_case, adjustments, mode, total, taxTotal, shares) => {
  // The table is read-only through `as const`, so the adjustments are copied into an ordinary
  // array.
  const order = dinner([...adjustments], mode);
  expect(totalsOf(order)).toMatchObject({ total, taxTotal });
  const parts = [{ itemIds: ['ana'] }, { itemIds: ['beto'] }];
  expect(sharesOf(order, parts).map(Number)).toEqual(shares);
});

it('whoever has the bottle pays its deposit', () => {
  const order = dinner([off(10, null, 'PERCENT')], 'INCLUSIVE');
  // The tenth comes off the dish, not the deposit: 4100 − 410 + 500 = 4190.
  Object.assign(order.items[1] ?? {}, { depositTotal: '500' });
  const shares = sharesOf(order, [{ itemIds: ['ana'] }, { itemIds: ['beto'] }]);
  expect(shares.map(Number)).toEqual([8010, 4190]);
});
