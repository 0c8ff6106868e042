/*
 * Checks what kitchen tickets and receipts print for a given order, the code they carry, and the
 * way back from a scanned code to an order id. Most cases build an order with the sample helpers,
 * or from a draft sale through `buildOfflinePrintOrder`, then run a formatter and compare the
 * fields at stake. The expected texts are literal, so a change of wording, order or separator
 * shows up here. The clock case alone alters state that outlives it, and puts that back at its
 * end.
 */
import Decimal from 'decimal.js';
import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import { compareClocks } from '@/core/dates/serviceClock';
import { buildOfflinePrintOrder, OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import type { DraftItem } from '@/domain/orders/types';
import { EMPTY_CART } from '@/domain/sales/cart/storedCart';
import { orderIdFromQr } from '@/domain/sales/scanning/orderIdFromQr';
import { formatKitchenTicket } from './formatKitchenTicket';
import { formatReceipt } from './formatReceipt';
import { orderPrintQr } from './orderCode';
import { DEFAULT_RECEIPT_LAYOUT, resolveReceiptLayout } from './receiptLayout';
import { withKnownChoices } from './withKnownChoices';

/**
 * Mixed case, so the cases that use it also show that neither printing nor scanning changes the
 * letters of an id.
 */
const ID = '7D9F2F0E-5b1c-4a55-9d1e-0c8b7a6f5e4d';

it.each([
  [{ id: ID, qrToken: '' }, `KOVA:ORDER:${ID}`],
  [{ id: ID, qrToken: 'token' }, 'token'],
  [{ id: OFFLINE_ORDER_ID, qrToken: null }, ''],
])('puts on the tickets of %j the code "%s"', (order, code) => {
  expect(orderPrintQr(order)).toBe(code);
});

const none = new Decimal(0);
const sums = { subtotal: none, discountTotal: none, depositTotal: none, total: none };
/**
 * Stands in for a sale without a table. Each test adds its own `items`, and the one zero can serve
 * as four sums because a Decimal is immutable.
 */
const sold = { ...EMPTY_CART, ...sums, tableId: null };

it('dates what was sold without network like the other tickets, on a device an hour ahead', () => {
  // The device reads 23:30 while the service says 22:30. The fake time comes first, since the
  // clocks are compared at what the device reads at that moment.
  jest.useFakeTimers({ now: new Date('2025-01-15T23:30:00Z') });
  compareClocks(Date.parse('2025-01-15T22:30:00Z'));
  const { issuedAt } = formatKitchenTicket(buildOfflinePrintOrder({ ...sold, items: [] }));
  expect(issuedAt).toBe('2025-01-15T22:30:00.000Z');
  // The difference learned above outlives this test. Handing in the device's own time brings it
  // back to zero for the tests that follow.
  compareClocks(Date.now());
  jest.useRealTimers();
});

it('tells the kitchen what was chosen for a combo that only this device knows', () => {
  // The choices exist only as one text here, as `options` is empty. A comma alone doesn't split
  // it: "Arroz" has no group name before it, so it stays with "Acompañamiento: Ensalada".
  const combo: DraftItem = {
    localId: '1',
    productId: 'combo',
    variantId: null,
    name: 'Combo familiar',
    quantity: 1,
    unitPrice: '19900',
    options: [],
    notes: null,
    modifierFreeQuota: {},
    bundleSummary: 'sin Papas fritas, Bebida: Grande, Acompañamiento: Ensalada, Arroz',
  };
  const optionsOf = (item: DraftItem) =>
    formatKitchenTicket(buildOfflinePrintOrder({ ...sold, items: [item] })).lines[0]?.options;
  expect(optionsOf(combo)).toEqual([
    'sin Papas fritas',
    'Bebida: Grande',
    'Acompañamiento: Ensalada, Arroz',
  ]);
  const bread = { quantity: 2, productNameSnapshot: 'Pan', variantNameSnapshot: null };
  const drink = { quantity: 1, productNameSnapshot: 'Agua', variantNameSnapshot: 'Con gas' };
  // Once the parts are known, they come first and replace the choices in the summary, which would
  // name them twice. What is left out is in no part, so "sin Papas fritas" is still taken from the
  // text.
  expect(optionsOf({ ...combo, bundleParts: [bread, drink] })).toEqual([
    '2x Pan',
    'Agua (Con gas)',
    'sin Papas fritas',
  ]);
});

it.each([
  ['leaves out', {}, ['Bebida: Jugo', 'Sin Sal']],
  [
    'tells',
    { components: [{ quantity: 2, productNameSnapshot: 'Jugo', variantNameSnapshot: 'Chico' }] },
    ['2x Jugo (Chico)', 'Sin Sal'],
  ],
])('tells the kitchen what was chosen for a combo that the server %s', (_case, more, options) => {
  // Prints as "Sin Sal" with a capital, unlike the "Sin sal" of the device below, so the expected
  // lines show whose removal was kept.
  const none = sampleOption('Sal', { isRemoval: true });
  const chosen = [
    sampleOption('Bebida: Jugo'),
    sampleOption('Sin sal', { modifierOptionId: 'salt' }),
  ];
  // The two copies name the dish differently, and its choices still find their way over. From the
  // device comes only the drink, and only while the server sends no components; its "Sin sal"
  // would repeat the removal that the server has.
  const sold = sampleOrder({ items: [sampleItem('Combo (Grande)', { options: chosen })] });
  const saved = sampleOrder({ items: [sampleItem('Combo', { options: [none], ...more })] });
  expect(formatKitchenTicket(withKnownChoices(saved, sold)).lines).toMatchObject([{ options }]);
});

// Spaces around the code and the case of its prefix don't matter. An id that is one character too
// long, one without the prefix and the offline id give null, so they can't open a wrong order.
it.each([
  [` kova:order:${ID}\n`, ID],
  [`KOVA:ORDER:${ID}0`, null],
  [ID, null],
  ['KOVA:ORDER:offline', null],
  ['0c8b7a6f5e4d4a559d1e7d9f2f0e5b1c', null],
])('finds in the code %j the order %s', (code, id) => {
  expect(orderIdFromQr(code)).toBe(id);
});

// Stored layouts may be anything. A JSON text isn't parsed, wrong values and unknown fields drop
// out one by one, and `toString` must not pass for a field through the prototype. A stored
// `showTaxLine` never counts: stored false without a setting still gives true, and stored true
// with the setting false gives false.
it.each([
  [null, undefined, {}],
  ['{"showFooter":false}', undefined, {}],
  [{ businessNameEmphasis: 'BIG', showCashier: 'no', toString: 1 }, null, {}],
  [
    { businessNameEmphasis: 'big', logoSize: 'M', showFooter: false, other: 1 },
    true,
    {
      businessNameEmphasis: 'big',
      logoSize: 'M',
      showFooter: false,
    },
  ],
  [{ showTaxLine: false }, undefined, {}],
  [{ showTaxLine: true }, false, { showTaxLine: false }],
])(
  'resolves the stored layout %j, with the tax line set to %s',
  (stored, fallbackShowTaxLine, own) => {
    expect(resolveReceiptLayout(stored, { fallbackShowTaxLine })).toEqual({
      ...DEFAULT_RECEIPT_LAYOUT,
      ...own,
    });
  },
);

it('sends the kitchen as many extras as there are dishes, in the order of cooking', () => {
  // "Sinfonía de salsas" only begins like a removal, so it becomes a line of its own, while " SIN
  // sal" is one despite its space and capitals. Both removals stay with the dish, though their
  // priority is that of the extras.
  const order = sampleOrder({
    items: [
      sampleItem('Té'),
      sampleItem('Lomo', {
        quantity: 2,
        ticketPriority: 3,
        notes: 'Jugoso',
        options: [
          sampleOption('Papas', { ticketPriority: 2, label: 'rústicas', quantity: 2 }),
          sampleOption('Sinfonía de salsas', { ticketPriority: 2 }),
          sampleOption(' SIN sal', { ticketPriority: 2 }),
          sampleOption('Ají', { ticketPriority: 2, isRemoval: true }),
        ],
      }),
    ],
  });
  const { lines, ...ticket } = formatKitchenTicket(order);
  // Two dishes with two portions each make 4 Papas. Priority 2 comes before 3, and the dish
  // without one comes last. The first group has no break before it, and `toEqual` passes over
  // fields that are undefined.
  expect(lines).toEqual([
    { name: 'Papas · rústicas', quantity: 4 },
    { name: 'Sinfonía de salsas', quantity: 2 },
    {
      name: 'Lomo',
      quantity: 2,
      groupBreakBefore: true,
      options: [' SIN sal', 'Sin Ají'],
      note: 'Jugoso',
    },
    { name: 'Té', quantity: 1, groupBreakBefore: true, options: [] },
  ]);
  expect(ticket).toMatchObject({ diningMode: 'Comer aquí', tableLabel: null, stationLabel: null });
});

it('gives a receipt whole amounts and texts, whatever the order lacks', () => {
  // Amounts may arrive as numbers or be null, and both must leave as text: 23300 becomes "23300"
  // and the missing deposit "0".
  const order = sampleOrder({ total: 23300, depositTotal: null, diningMode: null, items: [] });
  expect(formatReceipt(order, { businessName: 'Boldo', footer: '' })).toMatchObject({
    total: '23300',
    depositTotal: '0',
    diningMode: null,
    payments: [],
    change: null,
    footer: '',
  });
});

it('counts and charges the extras of all dishes, and shows no price for free ones', () => {
  // The amounts are for one dish. Of the three Salsas only 500.00 is charged, so 3 x 500.00 would
  // be wrong: for two dishes the line says "Salsas (6)" and charges 1000.00 once. Queso divides
  // evenly and stays 4 x 700.00.
  const options = [
    sampleOption('Salsas', { quantity: 3, unitPrice: '500.00', lineTotal: '500.00' }),
    sampleOption('Arroz', { unitPrice: '900.00', lineTotal: '0.00' }),
    sampleOption('Queso', { quantity: 2, unitPrice: '700.00', lineTotal: '1400.00' }),
  ].map((option) => ({ ...option, ticketPriority: 2 }));
  const less = sampleOption('Media porción', { unitPrice: '-300.00', lineTotal: '-300.00' });
  // The line total holds the options too: 8000 - 300 + 500 + 0 + 1400 = 9600 for one dish, 19200
  // for two.
  const item = { quantity: 2, unitPrice: '8000.00', lineTotal: '19200.00' };
  const order = sampleOrder({
    items: [sampleItem('Lomo', { ...item, options: [less, ...options] })],
  });
  expect(formatReceipt(order, { businessName: 'Boldo' }).lines).toMatchObject([
    { name: 'Lomo', quantity: 2, unitPrice: '8000.00', options: ['2x Media porción (-$600)'] },
    { name: 'Salsas (6)', quantity: 1, unitPrice: '1000.00', lineTotal: '1000.00' },
    { name: 'Arroz', quantity: 2, unitPrice: '0.00', lineTotal: '0.00' },
    { name: 'Queso', quantity: 4, unitPrice: '700.00', lineTotal: '2800.00' },
  ]);
});

it.each([
  [false, ['2x Palta ($1.000)', 'Sin sal']],
  [true, ['2x Palta', 'Sin sal']],
])('names the extras of a dish, with prices hidden: %s', (hidePrices, options) => {
  // `lineTotal` is for both portions, so the text shows $1.000 and not twice that. Hiding prices
  // drops the brackets but keeps the count.
  const extras = [
    sampleOption('Palta', { quantity: 2, lineTotal: '1000.00' }),
    sampleOption('Sin sal'),
  ];
  const order = sampleOrder({ items: [sampleItem('Completo', { options: extras })] });
  const { lines } = formatReceipt(order, { businessName: 'Boldo', hidePrices });
  expect(lines[0]?.options).toEqual(options);
});
