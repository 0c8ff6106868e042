/*
 * Checks that '30' counts as equal to the recorded '30.000', that '3.25' replaces '3.500' and that
 * '.' sends nothing.
 */
import { changedLines } from './changedLines';

const recorded = ['30.000', '3.500', '0'].map((countedQuantity, index) => ({
  inventoryItemId: `item ${index}`,
  countedQuantity,
}));

it('sends only the counts that differ from the recorded ones', () => {
  const typed = { 'item 0': '30', 'item 1': '3.25', 'item 2': '.' };
  expect(changedLines(recorded, typed)).toEqual([
    { inventoryItemId: 'item 1', countedQuantity: 3.25 },
  ]);
});
