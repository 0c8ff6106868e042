import { toDecimal } from '@/core/money/money';
import type { PosOrder, PosOrderItem } from '@/domain/orders/types';
import { withLastCents, worthOfUnits } from './refundAmounts';

const line = (id: string, quantity: number, lineTotal: string, discountTotal?: string) =>
  ({ id, quantity, unitPrice: '1.00', lineTotal, discountTotal }) as PosOrderItem;

const LUNCH = [line('soup', 2, '3000.00'), line('coffee', 1, '990.00')];

test.each<[string, Partial<PosOrder>, Record<string, number>, worth: number, most?: number]>([
  ['whole lines, with their options', { items: LUNCH }, { soup: 2, coffee: 1 }, 3990],
  ['one unit of two', { items: LUNCH }, { soup: 1, coffee: 0 }, 1500],
  [
    'a line that was cheaper',
    { items: [line('steak', 3, '4500.00', '1000.00')], discountTotal: '1000.00' },
    { steak: 1 },
    1166.67,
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
    2248.12,
    2990,
  ],
  [
    'tax on top',
    { items: LUNCH, taxModeSnapshot: 'EXCLUSIVE', taxTotal: '758.10' },
    { soup: 2 },
    3570,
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
  expect(worthOfUnits({ discountTotal: '0.00', ...order } as PosOrder, units)).toEqual({
    worth,
    most,
  });
});

test.each([
  ['10155, which is all of it as shown', 10155, '10154.21', 10154.21],
  ['10154, which leaves only cents', 10154, '10154.21', 10154.21],
  ['a peso less', 9999, '10000.00', 9999],
  ['a peso too much', 10001, '10000.00', 10001],
  ['nothing', 0, '0.21', 0],
])('whoever asks for %s', (_case, asked, available, given) => {
  expect(withLastCents(asked, toDecimal(available))).toBe(given);
});
