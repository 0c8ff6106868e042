/*
 * Holds the rules of the reservation detail in tables of cases: the actions on offer, the wording
 * of charges and deposits, parties that aren't due yet, and the choice and description of tables.
 * The helpers run as plain functions, without rendering anything. Instants are written in UTC and
 * the present is passed in where it counts, so no result depends on the machine's clock.
 */
import type { Reservation } from '@/domain/room/reservations/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { depositToReturn } from './depositToReturn';
import { describirCargo } from './describirCargo';
import { freeTables } from './freeTables';
import { MAY_BE_HERE_MS, notDueYet } from './notDueYet';
import { offeredActions } from './offeredActions';
import { describeTable } from './useReservationDetail';

/**
 * The rows start from one of these two and switch a single right, which shows what each action
 * hangs on.
 */
const NOBODY = { canEdit: false, canConfirm: false, canSeat: false, canCancel: false };
const EVERYTHING = { canEdit: true, canConfirm: true, canSeat: true, canCancel: true };
/**
 * The null in `depositChargedAt` is what makes the deposit pending; the amount alone would not.
 */
const DEPOSIT = { depositAmount: '15000.00', depositChargedAt: null };
const FEE = { noShowFeeAmount: '10000.00', noShowFeeChargedAt: null };

// A fee is offered only after the no-show, not while the reservation is confirmed, and a deposit
// can still be charged once it is cancelled. The right to confirm is enough for a deposit, but
// without the right to edit nobody is offered the fee.
test.each([
  ['PENDING', {}, EVERYTHING, 'confirm edit cancel'],
  ['PENDING', DEPOSIT, EVERYTHING, 'confirm edit chargeDeposit cancel isConfirmBlocked'],
  ['PENDING', DEPOSIT, { ...NOBODY, canConfirm: true }, 'confirm chargeDeposit isConfirmBlocked'],
  ['PENDING', DEPOSIT, { ...NOBODY, canSeat: true }, ''],
  ['CONFIRMED', FEE, EVERYTHING, 'checkIn edit noShow cancel'],
  ['CONFIRMED', {}, { ...NOBODY, canSeat: true }, 'checkIn'],
  ['SEATED', {}, EVERYTHING, ''],
  ['CANCELLED', DEPOSIT, EVERYTHING, 'chargeDeposit'],
  ['NO_SHOW', FEE, EVERYTHING, 'chargeNoShowFee'],
  ['NO_SHOW', FEE, { ...EVERYTHING, canEdit: false }, ''],
] as const)('%s with %j offers people with %j: %s', (status, amounts, rights, offered) => {
  const actions = offeredActions({ status, ...amounts } as Reservation, rights);
  // The names come in the order in which `offeredActions` writes its keys, so moving a key there
  // breaks the expected strings.
  const names = Object.entries(actions).flatMap(([name, isOffered]) => (isOffered ? [name] : []));
  expect(names.join(' ')).toBe(offered);
});

// An empty amount counts as 0 and gives null even with a date of charge. Half a peso rounds up,
// and a date that can't be read is left out while the charge still counts as paid.
test.each([
  [null, null, null],
  ['', '2026-05-08T15:00:00Z', null],
  ['0.00', null, null],
  ['15000.50', null, '$15.001 · Pendiente de cobro'],
  ['15000.00', 'ayer', '$15.000 · Cobrado'],
  // Still Friday where the branch is.
  [15000, '2026-05-09T02:00:00Z', '$15.000 · Cobrado el 08-05-2026'],
])('a deposit of %p, charged at %p, reads %p', (amount, chargedAt, text) => {
  expect(describirCargo(amount, chargedAt, 'America/Santiago')).toBe(text);
});

// The start is exactly 5 hours away, so 5 free hours are still in time and 6 are too late. With no
// limit given, the deposit goes back.
test.each([
  [null, 24, /^$/],
  ['2026-05-08T15:00:00Z', undefined, /^Hay que devolver el abono de \$15\.000\./],
  ['2026-05-08T15:00:00Z', 5, /^Hay que devolver/],
  ['2026-05-08T15:00:00Z', 6, /^Abono pagado \$15\.000: ya pasó el plazo/],
])(
  'cancelling 5 hours ahead, with a deposit charged at %p and %p free hours, says %p',
  (depositChargedAt, freeHours, text) => {
    const reservation = {
      startAt: '2026-05-09T00:00:00Z',
      depositAmount: '15000.00',
      depositChargedAt,
    };
    const now = Date.parse('2026-05-08T19:00:00Z');
    expect(depositToReturn(reservation, now, freeHours)).toMatch(text);
  },
);

const dueAfterThree = (startAt: string, marginMs?: number) =>
  notDueYet(startAt, Date.parse('2026-05-08T19:00:00Z'), 'America/Santiago', marginMs);

// A start at this very moment is due, and an empty one parses to NaN, which fails the comparison:
// both give null. The last row is 22.5 hours ahead and reads as 23.
test.each([
  ['2026-05-08T19:00:00Z', undefined],
  ['', undefined],
  ['2026-05-09T00:00:00Z', 'para las 20:00 (en 5 h)'],
  ['2026-05-09T17:30:00Z', 'para el 09-05-2026 a las 13:30 (en 23 h)'],
])('at 15:00, a party that has reserved for %p is not due yet: %p', (startAt, time) => {
  expect(dueAfterThree(startAt)?.match(/para .*\)/)?.[0]).toBe(time);
});

// The start is 50 minutes away: more than the default margin of 0, less than the hour of
// `MAY_BE_HERE_MS`.
test('a party that comes an hour early is seated without a question, but never given up without one', () => {
  const startAt = '2026-05-08T19:50:00Z';
  expect(dueAfterThree(startAt)).toBe('La reserva es para las 15:50 (en 50 min).');
  expect(dueAfterThree(startAt, MAY_BE_HERE_MS)).toBeNull();
});

test('a party is offered free tables only, first the one that just holds it', () => {
  const table = (code: string, seats: number, special: Partial<DiningTable> = {}) =>
    ({
      ...{ id: code, code, seats, area: null, status: 'AVAILABLE', isActive: true },
      ...{ locationId: 'centro', mergedIntoTableId: null },
      ...special,
    }) as DiningTable;
  // For four people, table 3 wastes 0 seats, table 1 wastes 2 with its joined table, table 2
  // wastes 4, and table 8 ranks last with 1000 + 4 - 3 = 1001. Table 4 is reserved, 5 is busy, 6
  // is part of 1, and 7 is where they sit already.
  const tables = [
    table('1', 2),
    table('2', 8),
    table('3', 4),
    table('4', 4, { status: 'RESERVED' }),
    table('5', 4),
    // Pushed to the first, which seats six then.
    table('6', 4, { mergedIntoTableId: '1' }),
    table('7', 4),
    table('8', 3),
  ];
  const party = { partySize: 4, tableId: '7' };
  const offered = freeTables(tables, party, 'centro', new Set(['5']));
  expect(offered.map(({ code }) => code)).toEqual(['3', '1', '2', '8']);
});

// Tables 1 and 2 count as one of 4 + 4 = 8 seats from whichever side they are asked about, yet the
// text keeps the code of the table asked for.
test.each([
  ['1', 8, '1'],
  ['2', 8, '2'],
  ['2', 9, '2 · solo para 8'],
  ['3', 8, '3 · solo para 4'],
  ['4', 4, '4 · inactiva'],
])('at table %s, with the second joined to the first, %i people read %s', (code, people, text) => {
  const tables = ['1', '2', '3', '4'].map((id) => {
    const mergedIntoTableId = id === '2' ? '1' : null;
    const isActive = id !== '4';
    return {
      id,
      code: id,
      seats: 4,
      status: 'AVAILABLE',
      isActive,
      mergedIntoTableId,
    } as DiningTable;
  });
  const table = tables.find(({ id }) => id === code) as DiningTable;
  expect(describeTable(table, tables, people)).toBe(text);
});
