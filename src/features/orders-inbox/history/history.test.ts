/*
 * Tests the pure parts of the order history: grouping under headers, the kind of an order, the
 * status text and the query parameters. Fixed tills and a fixed clock in one named zone make the
 * day and hour labels the same on every device. Orders and tills are partial objects cast to their
 * types, holding just the fields that the tested code reads.
 */
import type { PosSession } from '@/domain/open-till/types';
import type { PosOrder } from '@/domain/orders/types';
import { historyParams } from './historyFilters';
import { buildHistoryRows } from './historyRows';
import { orderKind } from './orderKind';
import { ticketStatus } from './ticketStatus';

/** Far from any device that runs this. */
const zone = 'Pacific/Easter';
/**
 * Takes a local day and hour in March 2027 and returns the UTC instant, since the zone is five
 * hours behind UTC then. Hours past 24 roll over: at(9, 23, 59) is hour 28 of the 9th, thus 04:59
 * UTC on the 10th.
 */
const at = (day: number, hour: number, minute = 0) =>
  new Date(Date.UTC(2027, 2, day, hour + 5, minute)).toISOString();
/**
 * Now is 15:00 on the 10th, so the 9th reads "Ayer" and the 8th is written as a date.
 */
const clock = { now: Date.parse(at(10, 15)), zone };

const till = (id: string, fields: Partial<PosSession>) =>
  ({ id, userId: id, status: 'CLOSED', closedAt: null, ...fields }) as PosSession;

/**
 * One till for each wording: still open, closed after midnight, opened and closed on one day, and
 * closed without a closing time. "morning" has no userId, so its owner falls back to openedBy.
 */
const tills = [
  till('open', { status: 'OPEN', openedAt: at(10, 8, 5) }),
  till('night', { openedAt: at(9, 20), closedAt: at(10, 2, 10) }),
  till('morning', { userId: null, openedBy: 'ana', openedAt: at(9, 9), closedAt: at(9, 17) }),
  till('lost', { openedAt: at(8, 9) }),
];

const order = (id: string, createdAt: string, sessionId?: string, responsibleSessionId?: string) =>
  ({ id, createdAt, sessionId, responsibleSessionId }) as PosOrder;

/**
 * Flattens the rows to strings: an order becomes its id, and a header its labels joined by " | ",
 * with missing ones left out.
 */
const rowsOf = (...orders: PosOrder[]) =>
  buildHistoryRows(orders, tills, clock, (owner) => `Caja de ${owner}`).map((row) =>
    row.kind === 'order'
      ? row.id
      : [row.dateLabel, row.ownerLabel, row.timingLabel].filter(Boolean).join(' | '),
  );

// Order 2 was sold in "morning" but "open" is responsible for it, so it stays under the first
// header. Order 4 returns to "open" after "night" and gets a second header for the same till and
// day. Order 8 names an unknown till and 9 and 10 name none: both headers show just the date, yet
// they remain two groups.
it('puts a header wherever the day or the till changes', () => {
  expect(
    rowsOf(
      order('1', at(10, 0, 1), 'open'),
      order('2', at(10, 0, 1), 'morning', 'open'),
      order('3', at(10, 0, 1), 'night'),
      order('4', at(10, 0, 1), 'open'),
      order('5', at(9, 23, 59), 'open'),
      order('6', at(9, 12), 'morning'),
      order('7', at(8, 12), 'lost'),
      order('8', at(8, 11), 'older'),
      order('9', at(8, 11)),
      order('10', at(8, 10)),
    ),
  ).toEqual([
    'Hoy | Caja de open | Abierta desde las 08:05 (hoy)',
    '1',
    '2',
    'Hoy | Caja de night | Cerrada · de 20:00 (ayer) a 02:10 (hoy)',
    '3',
    'Hoy | Caja de open | Abierta desde las 08:05 (hoy)',
    '4',
    'Ayer | Caja de open | Abierta desde las 08:05 (hoy)',
    '5',
    'Ayer | Caja de ana | Cerrada · de 09:00 a 17:00 (ayer)',
    '6',
    '08-03-2027 | Caja de lost | Cerrada · abrió 09:00 (08-03-2027)',
    '7',
    '08-03-2027',
    '8',
    '08-03-2027',
    '9',
    '10',
  ]);
});

// Several cases carry a second clue that must lose: the QR order also has a table, and the table
// order is also marked as takeaway.
it.each<[string, Partial<PosOrder>]>([
  ['online', { channel: 'ONLINE', diningMode: 'DELIVERY' }],
  ['qr', { channel: 'QR', tableId: 't1' }],
  ['delivery', { channel: 'POS', status: 'AWAITING_DELIVERY' }],
  ['pickup', { status: 'AWAITING_PICKUP', diningMode: 'TAKEAWAY' }],
  ['table', { tableId: 't1', diningMode: 'TAKEAWAY' }],
  ['takeaway', { diningMode: 'TAKEAWAY' }],
  ['local', { diningMode: 'DINE_IN' }],
])('an order is of the kind "%s": %j', (kind, fields) => {
  expect(orderKind(fields as PosOrder)).toBe(kind);
});

// The same PENDING reads differently by channel. A status outside the known type is shown as its
// raw code instead of an empty text.
it.each<[string, Partial<PosOrder>]>([
  ['Aceptado', { status: 'PENDING', channel: 'ONLINE' }],
  ['Abierto', { status: 'PENDING', channel: 'POS' }],
  ['ON_HOLD', { status: 'ON_HOLD' as never, channel: null }],
])('a ticket reads "%s": %j', (label, fields) => {
  expect(ticketStatus(fields as PosOrder).label).toBe(label);
});

// The whole objects are compared, so a filter that is not set must not show up as an empty value.
it('asks for open orders by their openness, and for the others by their status', () => {
  const common = { search: '', branchId: 'b1' };
  expect(historyParams({ ...common, status: 'OPEN' })).toEqual({
    limit: 20,
    open: 'true',
    locationId: 'b1',
  });
  expect(historyParams({ status: 'VOIDED', search: '#4.321', branchId: null })).toEqual({
    limit: 20,
    status: 'VOIDED',
    search: '4321',
  });
});
