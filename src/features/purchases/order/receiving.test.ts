/*
 * Pins down the arithmetic of deliveries on flour lines that differ in what was ordered, received
 * and promised. Quantities go in and come out as text, so the cases also hold the trimming of
 * zeros ("7.500" becomes "7.5") and exact decimals: 0.3 less 0.1 must be "0.2", which floating
 * point would miss.
 */
import type { PurchaseOrderItem } from '@/domain/stock/purchases/types';
import { comingOf, expectedQuantities, readDelivery, shortPromises } from './receiving';

/**
 * Every line gets the id 'flour', so the tests of functions that key by id pass one line at a
 * time.
 */
const line = (ordered: string, received: string, confirmed: string | null): PurchaseOrderItem => ({
  id: 'flour',
  inventoryItemId: 'i1',
  inventoryItemName: 'Harina',
  quantityOrdered: ordered,
  quantityReceived: received,
  confirmedQuantity: confirmed,
  unit: 'kg',
  unitCost: '950',
});

// The smaller of promise and pending wins: 20 promised and 4 received leaves 16, but of the 10
// ordered only 6 are pending, so "6" is expected.
test.each([
  ['nobody promised any', line('10', '0', null), undefined],
  ['less is promised', line('10', '0', '7.500'), '7.5'],
  ['a part of the promise came', line('0.3', '0.1', '0.3'), '0.2'],
  ['more is promised than ordered', line('10', '4', '20'), '6'],
  ['all that was promised came', line('10', '7', '7'), undefined],
  ['more came than was ordered', line('10', '12', '20'), undefined],
])('a delivery is expected as far as the supplier promised it: %s', (_case, ordered, quantity) => {
  expect(expectedQuantities([ordered]).flour).toBe(quantity);
});

it('waits for no more than was promised', () => {
  // A promise of 0 counts as a promise and leaves 0 to come, while null falls back to what is
  // pending: 10 - 2 = 8.
  const lines = [line('10', '2', null), line('10', '2', '7'), line('10', '0', '0')];
  expect(lines.map((one) => comingOf(one).toFixed())).toEqual(['8', '5', '0']);
});

const TOO_MUCH = 'No puedes recibir más de lo pendiente en "Harina"';
const NOTHING = 'Ingresa al menos una cantidad a recibir';

test.each([
  [line('0.3', '0.1', null), '0.2', [{ purchaseOrderItemId: 'flour', quantity: '0.2' }]],
  [line('10', '0', null), '2.', [{ purchaseOrderItemId: 'flour', quantity: '2' }]],
  [line('0.3', '0.1', null), '0.21', TOO_MUCH],
  [line('10', '12', null), '1', TOO_MUCH],
  [line('10', '0', null), '0', NOTHING],
  [line('10', '0', null), '', NOTHING],
])('of %j, "%s" is received only as far as it is pending', (ordered, typed, goods) => {
  expect(readDelivery([ordered], { flour: typed })).toEqual(goods);
});

test('people see where a supplier promised less than they ordered', () => {
  const lines = [line('25.5', '0', '20'), line('10', '0', '10.000'), line('10', '0', null)];
  expect(shortPromises([...lines, line('3', '0', '0')])).toEqual([
    'Harina: 20 de 25,5 kg',
    'Harina: 0 de 3 kg',
  ]);
});
