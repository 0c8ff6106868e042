/*
 * Merges three sources into one map by table id: the unsaved move first, then the stored place,
 * then a slot worked out from the table's index in the list.
 */
import type { DiningTable } from '@/domain/room/tables/types';
import type { FloorPositions } from './clearSavedPositions';

const TABLES_PER_ROW = 3;
const ACROSS = 118;
const DOWN = 128;
const MARGIN = 6;

/** Where each table is drawn. Those that nobody has placed yet stand in rows. */
export const floorPositions = (
  tables: readonly DiningTable[],
  unsaved: FloorPositions,
): FloorPositions =>
  new Map(
    tables.map((table, index) => [
      table.id,
      unsaved.get(table.id) ?? storedPosition(table) ?? slot(index),
    ]),
  );

/**
 * Compares with null because 0 is a valid coordinate.
 */
const storedPosition = ({ positionX: x, positionY: y }: DiningTable) =>
  x == null || y == null ? null : { x, y };

/**
 * Index 4 is column 1 of row 1: x = 124, y = 134.
 */
const slot = (index: number) => ({
  x: (index % TABLES_PER_ROW) * ACROSS + MARGIN,
  y: Math.floor(index / TABLES_PER_ROW) * DOWN + MARGIN,
});
