import { compareEs, compareNumbered } from '@/core/text/collation';
import { secondariesOf, tableCapacity } from './joinedTables';
import type { DiningTable } from './types';

/** The filter that lets every table pass. */
export const ALL_ZONE = '__all__';

/** A zone is no more than the text that its tables share. */
export const zonesOf = (tables: readonly DiningTable[]) =>
  [...new Set(tables.flatMap(({ area }) => area || []))].sort(compareEs);

/** Guests of a table that is joined to another one sit at that one, which has the seats of both. */
export const visibleTables = (tables: readonly DiningTable[], zone: string) =>
  tables
    .filter(({ mergedIntoTableId }) => !mergedIntoTableId)
    .filter(({ area }) => zone === ALL_ZONE || area === zone)
    .map((table) => withJoinedSeats(table, secondariesOf(table, tables)))
    .sort((a, b) => compareNumbered(a.code, b.code));

const withJoinedSeats = (table: DiningTable, joined: readonly DiningTable[]) =>
  joined.length > 0 ? { ...table, seats: tableCapacity(table, joined) } : table;
