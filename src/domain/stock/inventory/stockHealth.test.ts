/*
 * Checks how stock and reorder point give level, badge and bar, and how a list is sorted by them.
 */
import { sortByStockUrgency, stockHealth } from './stockHealth';

// The bar is full at twice the reorder point: 10.5 of 20 gives 0.525, and 25 of 20 stops at 1. A
// point of zero gives no bar.
test.each([
  ['0', '5', 'out', 'Sin stock', 0],
  ['-2', '5', 'out', 'Sin stock', 0],
  ['3', null, 'ok', null, null],
  ['3', '', 'ok', null, null],
  ['4', '0', 'ok', null, null],
  [5, 5, 'low', 'Bajo stock', 0.5],
  ['10.5', '10', 'ok', null, 0.525],
  ['25', '10', 'ok', null, 1],
])('a stock of %p with the reorder point %p is %p', (quantityOnHand, reorderPoint, ...health) => {
  const [level, badgeLabel, barRatio] = health;
  expect(stockHealth({ quantityOnHand, reorderPoint })).toEqual({ level, badgeLabel, barRatio });
});

it('puts what runs out first, and sorts by name as Spanish does', () => {
  const item = (name: string, quantityOnHand: string) => ({
    name,
    quantityOnHand,
    reorderPoint: '5',
  });
  // Against 5, Aceite and Azúcar are both low, so their names decide.
  const items = [item('Queso', '9'), item('Azúcar', '2'), item('Pan', '0'), item('Aceite', '1')];
  expect(sortByStockUrgency(items).map(({ name }) => name)).toEqual([
    'Pan',
    'Aceite',
    'Azúcar',
    'Queso',
  ]);
});
