/*
 * Tells apart two orders without `tableId`: one with no null fields counts as whole, but `notes:
 * null` shows a sender that writes empty fields, so the table is untold.
 */
import { isWholeOrder } from './isWholeOrder';

const told = {
  id: 'stew',
  status: 'PENDING',
  locationId: 'center',
  createdAt: '2027-03-10T12:00:00Z',
  updatedAt: '2027-03-10T12:00:00Z',
  items: [],
  total: '8900.00',
};

test.each([
  ['at a table', { tableId: 'T1' }, true],
  ['without a table', { tableId: null }, true],
  ['without a table, of a service that leaves out empty fields', {}, true],
  ['whose table is not told', { notes: null }, false],
])('an order %s: %s', (_which, fields, isWhole) => {
  expect(isWholeOrder({ ...told, ...fields })).toBe(isWhole);
});
