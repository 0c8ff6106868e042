/*
 * Checks mergeWarning over pairs of tables that are free, taken, marked as reserved or booked by
 * somebody, and then the name it gives to joined tables. Each row of cases is source, target and
 * the expected message, with null for no question at all.
 */
import type { Reservation } from '@/domain/room/reservations/types';
import type { DiningTable, TableStatus } from '@/domain/room/tables/types';
import { mergeWarning } from './mergeWarning';

type Situation = [status: TableStatus, expected?: string];

const FREE: Situation = ['AVAILABLE'];
const TAKEN: Situation = ['OCCUPIED'];
const MARKED: Situation = ['RESERVED'];
/**
 * Free by status but with a reservation coming, unlike MARKED, which has the status and no name to
 * give.
 */
const BOOKED: Situation = ['AVAILABLE', 'Ana'];

it.each<[Situation, Situation, RegExp | null]>([
  [FREE, FREE, null],
  [FREE, TAKEN, null],
  [['OCCUPIED', 'Ana'], FREE, null],
  [BOOKED, TAKEN, /^Está reservada para Ana a las 20:00, y en la 2 ya hay gente/],
  [TAKEN, MARKED, /^Está reservada, y en la 1 ya hay gente/],
  [BOOKED, FREE, /^Está reservada para Ana a las 20:00\. Si la unís para otra gente/],
  [FREE, MARKED, /^Está reservada\. Si la unís para otra gente/],
  [MARKED, BOOKED, /^La 1 está reservada; la 2, reservada para Ana a las 20:00\./],
  [TAKEN, TAKEN, /la compartirían quienes están en la 1 y en la 2/],
])('joining a table that is %j to one that is %j asks %s', (source, target, message) => {
  // The position doubles as the code: index 0 is table '1', and reservationsFor turns '1' back
  // into index 0.
  const situations = [source, target];
  const tableAt = (index: number) =>
    ({ code: `${index + 1}`, status: situations[index]?.[0] }) as DiningTable;
  const reservationsFor = ({ code }: DiningTable) => {
    const customerName = situations[Number(code) - 1]?.[1];
    return customerName
      ? [{ customerName, status: 'CONFIRMED', startAt: '2026-05-09T00:00:00Z' } as Reservation]
      : [];
  };
  // Midnight UTC on 9 May is 20:00 on the 8th in Santiago, four hours behind, which is the hour
  // the messages expect.
  const warning = mergeWarning([tableAt(0), tableAt(1)], reservationsFor, 'America/Santiago');
  if (message) expect(warning?.message).toMatch(message);
  else expect(warning).toBeNull();
});

it('names a reserved table with those joined to it, as the room does', () => {
  const table = { code: '3', joinedCodes: ['1'], status: 'RESERVED' } as unknown as DiningTable;
  const free = { code: '6', status: 'AVAILABLE' } as DiningTable;
  expect(mergeWarning([free, table], () => [])?.title).toBe('La mesa 3 + 1 está reservada');
});
