/*
 * Checks the order in which the sources of a position win, with one table for each case.
 */
import type { DiningTable } from '@/domain/room/tables/types';
import { floorPositions } from './floorPositions';

it('puts each table where it was moved to, else where it is stored, else in rows of three', () => {
  const places: [id: string, x: number | null, y: number | null][] = [
    ['moved', 300, 300],
    ['stored', 0, 40],
    ['half stored', 500, null],
    ['fourth', null, null],
  ];
  const tables = places.map(([id, positionX, positionY]) => ({ id, positionX, positionY }));
  const unsaved = new Map([['moved', { x: 1, y: 2 }]]);
  // A single stored coordinate doesn't count: index 2 gets 2 * 118 + 6 = 242 across. Index 3
  // starts the second row, at 128 + 6 = 134.
  expect([...floorPositions(tables as DiningTable[], unsaved)]).toEqual([
    ['moved', { x: 1, y: 2 }],
    ['stored', { x: 0, y: 40 }],
    ['half stored', { x: 242, y: 6 }],
    ['fourth', { x: 6, y: 134 }],
  ]);
});
