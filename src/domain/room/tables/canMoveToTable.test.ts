/*
 * Starts from a table that meets every condition and changes one thing per row, so that a failure
 * points to the condition that broke.
 */
import { canMoveToTable } from './canMoveToTable';
import type { DiningTable } from './types';

const free: DiningTable = {
  id: 'T2',
  code: 'T2',
  area: null,
  seats: 4,
  status: 'AVAILABLE',
  isActive: true,
  locationId: 'centre',
  positionX: null,
  positionY: null,
  mergedIntoTableId: null,
};

// The empty `toAccept` still refuses the move: an empty array is truthy, so its presence counts
// and not its length.
it.each<[string, Partial<DiningTable>, boolean]>([
  ['a free table', {}, true],
  ['its own table', { id: 'T1' }, false],
  ['a table with an open order', { id: 'T3' }, false],
  ['an occupied table', { status: 'OCCUPIED' }, false],
  ['an inactive table', { isActive: false }, false],
  ['a table that is part of another', { mergedIntoTableId: 'T4' }, false],
  ['a table with an account of its own', { managedVisit: {} }, false],
  ['a table whose order waits for the network', { hasUnsentOrder: true }, false],
  ['a table whose guests ordered by QR', { toAccept: [] }, false],
  ['a table of another branch', { locationId: 'beach' }, false],
])('an order moves to %s: %j → %s', (_case, change, expected) => {
  // T3 is refused through the set of busy tables alone, as its status still says AVAILABLE.
  expect(canMoveToTable({ ...free, ...change }, 'T1', 'centre', new Set(['T3']))).toBe(expected);
});

// Both branches are null here and would match each other without the check for a branch.
it('moves nowhere without a branch', () => {
  expect(canMoveToTable({ ...free, locationId: null }, 'T1', null, new Set())).toBe(false);
});
