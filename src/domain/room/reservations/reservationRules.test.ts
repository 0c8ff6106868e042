/*
 * Checks the reservation rules as plain functions, with no server or rendering, so a row of input
 * and its expected result tell the whole story. Instants are written as minutes from one fixed
 * moment or as full UTC times, and a function that needs the current time gets it as an argument,
 * so results don't depend on when the tests run. Objects carry just the fields a rule reads and
 * are cast to the full type; a rule that starts reading another field finds undefined until the
 * fixtures supply it.
 */
import type { PosOrder } from '@/domain/orders/types';
import type { DiningTable } from '../tables/types';
import { checkReservation } from './checkReservation';
import { expectedMeanwhile, expectedWithoutTable } from './expectedMeanwhile';
import { paidDepositText } from './paidDepositText';
import {
  canSeatReservation,
  isNoShowFeePending,
  isReservationCancellable,
  isReservationConfirmable,
  isReservationDepositPending,
  isReservationNoShowable,
} from './reservationActions';
import { reservationCountdown } from './reservationCountdown';
import { agruparPorDia, buildDayOptions, contarPorDia, resumenReservas } from './reservationDays';
import { clampPartySize, estadoSlot, resumenDisponibilidad } from './reservationSlots';
import { isOfVisit, seatedParty } from './seatedParty';
import type { Reservation, ReservationSlot, ReservationStatus } from './types';
import { durationMinutes, isoToWallParts } from './wallClock';

const MINUTE_MS = 60_000;
const NOON = '2026-03-02T15:00:00.000Z';
/**
 * Gives UTC text of a single format, with milliseconds and Z, so that comparing two results as
 * strings orders them in time, which isOfVisit relies on. at(90) is 16:30 UTC, and fractions of a
 * minute are kept.
 */
const at = (minutes: number) => new Date(Date.parse(NOON) + minutes * MINUTE_MS).toISOString();

test.each<[ReservationStatus, string]>([
  ['PENDING', 'confirm, cancel'],
  ['CONFIRMED', 'cancel, no-show, seat'],
  ['SEATED', ''],
  ['CANCELLED', ''],
  ['NO_SHOW', ''],
])('%s allows: %s', (status, actions) => {
  const rules = {
    confirm: isReservationConfirmable,
    cancel: isReservationCancellable,
    'no-show': isReservationNoShowable,
    seat: canSeatReservation,
  };
  // Entries come in the order in which the rules are written above, so the expected text must list
  // its actions in that order too.
  const allowed = Object.entries(rules).filter(([, allows]) => allows(status));
  expect(allowed.map(([name]) => name).join(', ')).toBe(actions);
});

// Amounts come as text or as numbers, and null or an empty string both mean not yet charged. Zero,
// negative, missing and unreadable amounts owe nothing.
test.each([
  ['15000.00', null, true],
  [15000, '', true],
  ['15000.00', NOON, false],
  ['0.00', null, false],
  ['-5', null, false],
  ['', null, false],
  ['gratis', null, false],
  [null, null, false],
])('of an amount %p, charged at %p, something is owed: %p', (amount, chargedAt, isOwed) => {
  const deposit = { depositAmount: amount, depositChargedAt: chargedAt };
  expect(isReservationDepositPending(deposit)).toBe(isOwed);
  // Just the row with a charge time has something to show; an amount still owed gives an empty
  // text, not a null.
  expect(paidDepositText(deposit)).toBe(chargedAt === NOON ? 'Abono pagado $15.000' : '');
  const fee = { noShowFeeAmount: amount, noShowFeeChargedAt: chargedAt };
  expect(isNoShowFeePending({ ...fee, status: 'NO_SHOW' })).toBe(isOwed);
  // The same amount and charge time owe nothing here: a fee depends on the status as well.
  expect(isNoShowFeePending({ ...fee, status: 'CONFIRMED' })).toBe(false);
});

// Edges of each unit. Halves go upwards, as with Math.round: 10.5 becomes 11 and leaves "ahora",
// while -10.5 becomes -10 and stays in it. 1410 minutes are 23.5 hours, which round to 24 and so
// read as one day.
test.each([
  [10, 'ahora'],
  [10.5, 'en 11 min'],
  [-10.5, 'ahora'],
  [-11, 'hace 11 min'],
  [89, 'en 1 h'],
  [90, 'en 2 h'],
  [1410, 'en 1 día'],
  [2160, 'en 2 días'],
  [-1440, 'hace 1 día'],
])('%p minutes from now is "%s"', (minutes, label) => {
  // Past follows the sign alone, so a party that is 10.5 minutes late is both imminent and past.
  expect(reservationCountdown(at(minutes), Date.parse(NOON))).toEqual({
    label,
    imminent: label === 'ahora',
    past: minutes < 0,
  });
});

const slot = (minutes: number, available: boolean, remainingCapacity = 4): ReservationSlot => ({
  start: at(minutes),
  end: at(minutes + 90),
  available,
  remainingCapacity,
});

// An available slot wins even though it began five minutes ago, and a start equal to now already
// counts as past. An hour ahead, four places for four people mean that the deadline has gone by,
// three that it is full.
test.each([
  ['disponible', slot(-5, true)],
  ['pasado', slot(0, false)],
  ['fuera-de-plazo', slot(60, false, 4)],
  ['lleno', slot(60, false, 3)],
])('a party of four finds a slot %s', (state, found) => {
  expect(estadoSlot(found, 4, Date.parse(NOON))).toBe(state);
});

test('the first free slot is the earliest one, wherever it stands', () => {
  const unreadable = { ...slot(0, true), start: 'pronto' };
  // Three are free, with 4 + 6 + 2 = 12 places. The one with an unreadable start counts in both
  // sums but can't be the first, and 90 must beat 180 although it stands later.
  const slots = [slot(0, false), unreadable, slot(180, true, 6), slot(90, true, 2)];
  expect(resumenDisponibilidad(slots)).toEqual({
    total: 4,
    libres: 3,
    primerLibre: at(90),
    lugaresLibres: 12,
  });
  expect(resumenDisponibilidad([]).primerLibre).toBeNull();
});

// A maximum of 0 is ignored, so 5 stays 5. Rounding down comes last: 5 against 4.9 gives 4.9, then
// 4.
test.each([
  [0, 8, 1],
  [9, 8, 8],
  [3.7, undefined, 3],
  [5, 0, 5],
  [5, 4.9, 4],
])('a party of %p with a maximum of %p is one of %p', (size, maximum, expected) => {
  expect(clampPartySize(size, maximum)).toBe(expected);
});

test('days follow one another through the end of a leap February', () => {
  const days = buildDayOptions('2024-02-28', 3);
  expect(days.map(({ iso }) => iso)).toEqual(['2024-02-28', '2024-02-29', '2024-03-01']);
  expect(days[0]?.label).toMatch(/^mié.*28$/);
});

test('nobody who reserves on the 14th of February takes a Sunday in March for tomorrow', () => {
  // Thirty days from the 14th of February end on the 15th of March. February has 28 days in 2026,
  // so both 15ths are Sundays and only the month tells them apart.
  const labels = buildDayOptions('2026-02-14', 30).map(({ label }) => label);
  expect(labels.filter((label) => /^dom.* 15/.test(label))).toEqual([
    expect.stringMatching(/15$/),
    expect.stringMatching(/mar/),
  ]);
});

test('reservations belong to the day that the branch has; only live ones count', () => {
  const reservation = (startAt: string, status: ReservationStatus) =>
    ({ startAt, status, partySize: 2 }) as Reservation;
  // Santiago is three hours behind UTC here, so the night one starts at 23:30 on the 2nd, though
  // its UTC date is the 3rd.
  const [night, evening, noShow, unreadable] = [
    reservation('2026-03-03T02:30:00Z', 'PENDING'),
    reservation('2026-03-02T23:00:00Z', 'CANCELLED'),
    reservation('2026-03-03T16:00:00Z', 'NO_SHOW'),
    reservation('', 'CONFIRMED'),
  ];
  const all = [noShow, night, evening, unreadable] as Reservation[];
  // Groups keep cancelled and no-show reservations, sorted by start, and drop the one without a
  // readable start.
  expect(agruparPorDia(all, 'America/Santiago')).toEqual([
    { date: '2026-03-02', items: [evening, night] },
    { date: '2026-03-03', items: [noShow] },
  ]);
  expect([...contarPorDia(all, 'America/Santiago')]).toEqual([['2026-03-02', 1]]);
  // The summary needs no day, so the confirmed one without a start counts here: two live
  // reservations of two people each, one of them pending.
  expect(resumenReservas(all)).toEqual({ reservas: 2, personas: 4, pendientes: 1 });
});

// Both zones change the date, one backwards and one forwards into a new year; seconds are dropped.
test.each([
  ['2026-05-02T03:30:00Z', 'America/Santiago', '2026-05-01', '23:30'],
  ['2026-12-31T17:45:10Z', 'Pacific/Auckland', '2027-01-01', '06:45'],
])('at %s the clocks of %s show %s, %s', (instant, zone, date, time) => {
  expect(isoToWallParts(instant, zone)).toEqual({ date, time });
});

test('a stay never lasts less than nothing', () => {
  expect([durationMinutes(at(0), at(90)), durationMinutes(at(90), at(0))]).toEqual([90, 0]);
});

const form = {
  customerName: ' Ana ',
  customerPhone: '',
  partySize: 1,
  startAt: '2026-05-01T20:00',
  endAt: '2026-05-01T21:30',
  tableId: '',
};

// Each row spoils one field of the form. 501 characters are one too many, an end equal to the
// start is refused, and NaN has a message of its own instead of passing for too small a party.
test.each([
  [{ customerName: '  ' }, 'Nombre requerido'],
  [{ notes: 'x'.repeat(501) }, 'Las notas admiten hasta 500 caracteres.'],
  [{ partySize: 0 }, 'Mínimo 1'],
  [{ partySize: Number.NaN }, 'Número de personas inválido'],
  [{ startAt: '' }, 'Inicio requerido'],
  [{ endAt: form.startAt }, 'El fin debe ser posterior al inicio'],
  [{ tableId: 'mesa 4' }, 'Mesa inválida'],
])('a form with %j says: %s', (change, message) => {
  expect(checkReservation({ ...form, ...change })).toEqual({ problem: message });
});

test('a good form gives clean values', () => {
  // An id may have been made by hand.
  const tableId = '11111111-1111-1111-1111-111111111111';
  // The fourth group begins with 1, where a standard UUID has 8, 9, a or b, so a strict UUID check
  // would refuse this id.
  const values = { customerName: 'Ana', partySize: 1, tableId };
  expect(checkReservation({ ...form, tableId }).values).toMatchObject(values);
});

test('a table is spoken for by who comes before this party would leave it', () => {
  const party = (id: string, start: string, end: string, special: Partial<Reservation> = {}) =>
    ({
      ...{ id, startAt: `2026-12-24T${start}:00Z`, endAt: `2026-12-24T${end}:00Z` },
      ...{ status: 'CONFIRMED', tableId: id },
      ...special,
    }) as Reservation;
  const tables = [{ id: '6', mergedIntoTableId: '5' }] as DiningTable[];
  const evening = [
    party('1', '20:30', '22:00'),
    party('later', '21:00', '22:30', { tableId: '2' }),
    party('2', '20:00', '21:30'),
    // Late, but they may still come.
    party('3', '19:00', '20:30'),
    party('gone', '18:00', '19:30'),
    party('after', '21:30', '23:00'),
    party('seated', '19:30', '21:00', { status: 'SEATED' }),
    party('cancelled', '20:00', '21:30', { status: 'CANCELLED' }),
    party('6', '20:00', '21:30', { status: 'PENDING' }),
  ];
  // The 90 minutes run from now, 20:00, not from the party's own start at 20:30. They end at
  // 21:30, so a reservation that starts exactly then is no obstacle.
  const stay = { reservationId: '1', minutes: 90 };
  const expected = expectedMeanwhile(evening, stay, tables, Date.parse('2026-12-24T20:00:00Z'));
  // Order matters as well: earliest start first. Table 2 goes to the party of 20:00, not to that
  // of 21:00, and table 6 is listed as 5, into which it is merged.
  expect([...expected].map(([tableId, { id }]) => `${tableId} ${id}`)).toEqual([
    '3 3',
    '2 2',
    '5 6',
  ]);
});

test.each<[string, Partial<Reservation>, number]>([
  ['comes before guests of now would leave', { startAt: at(89) }, 1],
  ['is late, and may still come', { startAt: at(-30), status: 'PENDING' }, 1],
  ['had a table that is gone', { tableId: 'deleted' }, 1],
  ['comes later', { startAt: at(90) }, 0],
  ['never came', { startAt: at(-120), endAt: at(0) }, 0],
  ['has a table', { tableId: '5' }, 0],
  ['has sat down', { status: 'SEATED' }, 0],
  ['has cancelled', { status: 'CANCELLED' }, 0],
])('a party that %s: %j, needs so many of the free tables: %i', (_case, special, count) => {
  const party = { status: 'CONFIRMED', tableId: null, startAt: at(5), endAt: at(180), ...special };
  const tables = [{ id: '5' }] as DiningTable[];
  // No length of stay is passed, so the limit between 89 and 90 minutes is the function's own.
  const expected = expectedWithoutTable([party as Reservation], tables, Date.parse(NOON));
  expect(expected).toHaveLength(count);
});

test.each([
  ['of the name on the order', { orderName: 'Ana', tableId: '2' }, 'Ana'],
  ['of that name, perhaps, who sat elsewhere', { orderName: 'Ana', tableId: '9' }, 'Ana later?'],
  ['seated last at a joined table', { tableId: '2' }, 'Beto?'],
  ['that has reserved the table for then, without a check-in', { tableId: '4' }, 'Carla?'],
  ['whose account is open there, while the next one is on its way', { tableId: '6' }, 'Elena?'],
  [
    'that came next, once the time of the others was over',
    { tableId: '6', createdAt: at(31) },
    'Fabián?',
  ],
  ['nobody hours before others are expected', { tableId: '4', createdAt: at(-61) }, undefined],
  ['nobody once their time was over', { tableId: '1', createdAt: at(91) }, undefined],
  ['nobody without a table', { tableId: null }, undefined],
])('the guests of an order are the party %s', (_case, order, expected) => {
  const party = (customerName: string, tableId: string | null, start: number, status = 'SEATED') =>
    ({ customerName, tableId, startAt: at(start), endAt: at(start + 90), status }) as Reservation;
  // Two parties named Ana have checked in, and only the later has an id, which tells them apart in
  // the result. Diego has no table, so that an order without one can be seen not to match him.
  const day = [
    party('Beto', '1', 0),
    party('Ana', '1', -60),
    { ...party('Ana', '5', 30), id: 'later' },
    party('Carla', '4', 0, 'CONFIRMED'),
    party('Diego', null, 0),
    party('Elena', '6', -60),
    party('Fabián', '6', 30, 'CONFIRMED'),
  ];
  const tableOf = (id: string) => (id === '2' ? '1' : id);
  // At minute 5 Fabián's start is 25 minutes away and Elena's 65, so the nearest start alone would
  // pick him. Her open account decides for her until her time ends at minute 30.
  const open =
    order.tableId === '6' ? [{ orderName: 'Elena', tableId: '6', createdAt: at(-60) }] : [];
  const asked = { orderName: null, createdAt: at(5), ...order };
  const found = seatedParty(asked, day, tableOf, open);
  const { customerName, id = '' } = found?.party ?? {};
  const name = [customerName, id].filter(Boolean).join(' ');
  // A question mark stands for a guess, and no party at all stays undefined.
  expect(found && `${name}${found.isCertain ? '' : '?'}`).toBe(expected);
});

test.each([
  ['begun while they were there', { tableId: '1', createdAt: at(30) }, true],
  ['at a table joined to theirs', { tableId: '2', createdAt: at(30) }, true],
  [
    'with their name, at the table to which they have moved',
    { orderName: 'Ana', tableId: '9' },
    true,
  ],
  ['with their name beside its own', { orderName: 'Ana · Cumpleaños', tableId: '9' }, true],
  ['of somebody else whose name begins alike', { orderName: 'Ana María', tableId: '9' }, false],
  ['of the next guests', { tableId: '1', createdAt: at(61) }, false],
  ['of the guests before them', { tableId: '1', createdAt: at(-1) }, false],
  ['at another table', { tableId: '9', createdAt: at(30) }, false],
])('of a party that was there for an hour is an order %s: %j, %p', (_case, order, expected) => {
  const party = { customerName: 'Ana' } as Reservation;
  // Their account was open at table 1 from minute 0 to 60. An order begun there at 30 is theirs;
  // those of -1 and 61 fall outside.
  const checkIn = { orderName: 'Ana', tableId: '1', createdAt: at(0), updatedAt: at(60) };
  const takeaway = { ...checkIn, tableId: null, updatedAt: at(90) };
  const known = [takeaway, checkIn].map((one) => ({ ...one, status: 'COMPLETED' }) as PosOrder);
  const tableOf = (id: string) => (id === '2' ? '1' : id);
  const asked = { orderName: null, createdAt: at(61), ...order };
  // Rows without a time of their own begin at 61, after the account was closed, so there the name
  // alone has to decide.
  expect(isOfVisit(asked, party, known, tableOf)).toBe(expected);
  // A service may name its orders otherwise.
  expect(isOfVisit(asked, party, [takeaway as PosOrder], tableOf)).toBeUndefined();
  // They may sit there all the same.
  const cancelled = { ...checkIn, status: 'CANCELLED' } as PosOrder;
  // A cancelled order proves no visit, so the answer is undefined, not false, even for an order
  // that bears the name.
  expect(isOfVisit(asked, party, [cancelled], tableOf)).toBeUndefined();
});
