import type { DiningTable } from './types';

type Seats = Pick<DiningTable, 'seats'>;

/** How many people fit at a table with those joined to it. 0: nobody has said so. */
export function tableCapacity(table: Seats, secondaries: readonly Seats[] = []): number {
  const own = seatsOf(table);
  return own && secondaries.reduce((sum, secondary) => sum + seatsOf(secondary), own);
}

const seatsOf = ({ seats }: Seats) => Math.max(0, seats ?? 0);

export const secondariesOf = ({ id }: DiningTable, tables: readonly DiningTable[]) =>
  tables.filter(({ mergedIntoTableId }) => mergedIntoTableId === id);

/** For who looks for one of the tables that are joined to another one. */
export const joinedText = (secondaries: readonly DiningTable[]) =>
  secondaries.length > 0 ? `Unida con ${secondaries.map(({ code }) => code).join(', ')}` : '';

/** People who look for a joined table have to find the one at which its guests sit. */
export const withJoinedCodes = (tables: readonly DiningTable[]): DiningTable[] =>
  tables.map((table) => {
    const joinedCodes = secondariesOf(table, tables).map(({ code }) => code);
    return joinedCodes.length > 0 ? { ...table, joinedCodes } : table;
  });

/** What stands on the tables at which one party sits: "T2 + T3". */
export const tableName = ({ code, joinedCodes = [] }: DiningTable) =>
  [code, ...joinedCodes].join(' + ');

/** Whether people who look for a number or an area mean this table. */
export const isTableMeant = (table: DiningTable, search: string) =>
  `${tableName(table)} ${table.area ?? ''}`
    .toLocaleLowerCase('es')
    .includes(search.trim().toLocaleLowerCase('es'));

/** Tells where the guests of a table sit: there, or at the one that it is joined to. */
export function mainTableOf(tables: readonly DiningTable[] = []) {
  const mainIds = new Map(tables.map((table) => [table.id, table.mergedIntoTableId ?? table.id]));
  return (tableId: string) => mainIds.get(tableId) ?? tableId;
}

/**
 * A table whose main one was deleted, or went to another branch, stands alone again: nowhere else would
 * anybody see its guests.
 */
export function separateFromLost(tables: readonly DiningTable[]): DiningTable[] {
  const ids = new Set(tables.map(({ id }) => id));
  return tables.map((table) =>
    table.mergedIntoTableId && !ids.has(table.mergedIntoTableId)
      ? { ...table, mergedIntoTableId: null }
      : table,
  );
}

/** As they stand on any other day: tables are joined for the guests of one. */
export const separated = (tables: readonly DiningTable[]): DiningTable[] =>
  tables.map((table) => ({ ...table, mergedIntoTableId: null, joinedCodes: undefined }));
