/*
 * Feeds orders to buildOrderTotalLines and compares its lines, written out as short texts, with
 * those expected. The texts without brackets make up the total: with tax on top, 10000 + 1900 -
 * 1000 + 300 = 11200 leaves no rest, while a total of 10500 over a subtotal of 8000 leaves 2500
 * for a line of its own.
 */
import { buildOrderTotalLines } from './orderTotalLines';

type Order = Parameters<typeof buildOrderTotalLines>[0];

it.each<[string, Order, string[]]>([
  [
    'prices with tax',
    { subtotal: '10000.00', taxTotal: '1597.00', total: '10000.00', taxModeSnapshot: 'INCLUSIVE' },
    ['Subtotal 10000', '(IVA incluido 1597)'],
  ],
  [
    'prices without tax, with a discount and a deposit',
    {
      subtotal: '10000.00',
      taxTotal: '1900.00',
      discountTotal: '1000.00',
      depositTotal: '300.00',
      total: '11200.00',
      taxModeSnapshot: 'EXCLUSIVE',
    },
    ['Subtotal 10000', 'Impuestos 1900', 'Descuentos -1000', 'Depósito envases 300'],
  ],
  [
    'a delivery fee',
    { subtotal: '8000.00', total: '10500.00', diningMode: 'DELIVERY' },
    ['Subtotal 8000', 'Envío y otros cargos 2500'],
  ],
  [
    'a deposit that is given back',
    { subtotal: '10000.00', depositTotal: '-300.00', total: '9700.00' },
    ['Subtotal 10000', 'Devolución envase -300'],
  ],
  ['a rounding', { subtotal: 8000.3, total: '8000.00' }, ['Subtotal 8000.3', 'Otros ajustes -0.3']],
  ['only a total', { total: '5000.00' }, ['Subtotal 0', 'Otros cargos 5000']],
])('adds up to the total with %s', (_case, order, expected) => {
  // Amounts come without a sign, so it is put back from `negative`; brackets mark a note, which
  // doesn't count.
  const lines = buildOrderTotalLines(order).map(({ label, amount, negative, kind }) => {
    const text = `${label} ${negative ? '-' : ''}${amount}`;
    return kind === 'note' ? `(${text})` : text;
  });
  expect(lines).toEqual(expected);
});
