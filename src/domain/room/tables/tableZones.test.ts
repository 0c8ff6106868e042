/*
 * Checks on one small floor which zones are offered and which tables each of them shows.
 */
import { ALL_ZONE, visibleTables, zonesOf } from './tableZones';
import type { DiningTable } from './types';

const table = (code: string, area: string | null, mergedIntoTableId: string | null = null) =>
  ({ code, area, mergedIntoTableId }) as DiningTable;

/**
 * Table 10 stands before 2 to tell number order from text order. Table 4 has no zone, and Salón is
 * listed although its only table is joined elsewhere.
 */
const FLOOR = [
  table('10', 'Terraza'),
  table('2', 'Terraza'),
  table('3', 'Salón', 'another'),
  table('4', ''),
  table('1', 'Barra'),
];

it('finds the tables of a zone, by number, without those joined to another one', () => {
  const codes = (zone: string) => visibleTables(FLOOR, zone).map(({ code }) => code);
  expect(zonesOf(FLOOR)).toEqual(['Barra', 'Salón', 'Terraza']);
  expect(codes(ALL_ZONE)).toEqual(['1', '2', '4', '10']);
  expect(codes('Terraza')).toEqual(['2', '10']);
  expect(codes('Salón')).toEqual([]);
});
