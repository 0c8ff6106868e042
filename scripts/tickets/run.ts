// Every sample at both paper widths, on one page.
import { mkdirSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import { formatKitchenTicket } from '@/printing/documents/formatKitchenTicket';
import { formatReceipt } from '@/printing/documents/formatReceipt';
import { buildTestTicket } from '@/printing/tickets/buildTestTicket';
import { encodeKitchen } from '@/printing/tickets/encodeKitchen';
import { encodeReceipt } from '@/printing/tickets/encodeReceipt';
import { drawPaper } from '../../tests/paper/drawPaper';
import { sampleItem, sampleOption, sampleOrder } from '../../tests/paper/sampleOrder';

/**
 * Sixty characters, more than the wider paper of 48 columns holds, with accents and an emoji to
 * try the encoding as well.
 */
const LONG_NAME = 'Hamburguesa de la casa con queso azul, ají de color y palta🥑';
/**
 * Kept as text, like the other amounts, so that its two decimals survive.
 */
const MOST = '99999999.00';

const order = sampleOrder();
/**
 * The remainders of index mix the cases so that long and short lines alternate. Index 10, for
 * example, is "Café 10" with quantity 11, a line total of 1099999989, no notes and two options.
 * Priorities run from 1 to 3, changing at index 15 and 30. Subtotal and total are set to the
 * widest amount, not summed from the items.
 */
const longOrder = sampleOrder({
  orderName: 'María Fernanda Ñancupil de la Fuente y Ossandón Larraín Vial',
  deliveryAddress: 'Avenida Libertador Bernardo O’Higgins 1449, departamento 1203',
  diningMode: 'DELIVERY',
  subtotal: MOST,
  total: MOST,
  items: [
    sampleItem('½ pollo con 1½ kg de papas', {
      ticketPriority: 1,
      notes: 'Alérgica a las nueces: «plancha limpia»',
      options: [
        sampleOption('Maní', { isRemoval: true }),
        sampleOption('Ají verde de la señora Ñuñez, poco picante'),
      ],
    }),
    ...Array.from({ length: 40 }, (_, index) =>
      sampleItem(index % 3 ? `Café ${index}` : LONG_NAME, {
        quantity: index + 1,
        unitPrice: index % 2 ? '1800.00' : MOST,
        lineTotal: String((index + 1) * Number(index % 2 ? 1800 : MOST)),
        ticketPriority: 1 + Math.floor(index / 15),
        notes: index % 9 ? null : 'Sin sal\nPan aparte 🍞',
        options: index % 5 ? [] : [sampleOption('Sin cebolla'), sampleOption(`Sin ${LONG_NAME}`)],
      }),
    ),
  ],
});

const receipt = formatReceipt(order, {
  businessName: 'Boldo',
  branchName: 'Ñuñoa',
  cashierName: 'Camila Soto',
  tableLabel: '4',
  payments: [{ method: 'Efectivo', amount: '24000.00' }],
  change: '700.00',
});
/**
 * Leaves out branch, table and change, so the page also shows a receipt without them.
 */
const longReceipt = formatReceipt(longOrder, {
  businessName: 'Sociedad Gastronómica Los Hermanos Peñailillo y Compañía Ltda',
  cashierName: 'Bernardita Rodríguez',
  payments: [{ method: 'Tarjeta de débito', amount: MOST }],
});
const kitchenTicket = formatKitchenTicket(order, { tableLabel: 'Terraza 2' });
/**
 * The overdue mark is added after formatting, and "as const" keeps its type at the literal true
 * instead of boolean.
 */
const doubtfulTicket = {
  ...formatKitchenTicket(order, { tableLabel: 'Terraza 2', mayBeRepeated: true }),
  isOverdue: true as const,
};
const copiedTicket = formatKitchenTicket(order, { isCopy: true });
const longKitchenTicket = formatKitchenTicket(longOrder, {
  roundLabel: KITCHEN_ROUND_LABEL,
  stationLabel: 'Parrilla',
  fontSize: 'EXTRA_LARGE',
});

/**
 * The documents are formatted once and encoded anew for each width, giving fourteen drawings:
 * seven at 32 columns, then the same seven at 48. Encoding and drawing must get the same width, or
 * lines would break in the wrong place.
 */
const tickets = [32, 48].flatMap((cols) =>
  [
    encodeReceipt(receipt, cols),
    encodeKitchen(kitchenTicket, cols),
    encodeKitchen(doubtfulTicket, cols),
    encodeKitchen(copiedTicket, cols),
    buildTestTicket(cols),
    encodeReceipt(longReceipt, cols),
    encodeKitchen(longKitchenTicket, cols),
  ].map((ticket) => drawPaper(ticket, cols)),
);

const file = resolve('.build/tickets.html');
// With recursive set, a folder that already exists is no error.
mkdirSync(resolve('.build'), { recursive: true });
writeFileSync(
  file,
  `<!doctype html><meta charset="utf-8"><title>Tickets</title>
<style>body { background: #ccc; display: flex; align-items: start; gap: 32px }
svg { background: white; flex: none }</style>${tickets.join('\n')}`,
);
console.log(file);
