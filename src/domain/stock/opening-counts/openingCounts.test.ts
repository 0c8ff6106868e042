import { countedQuantity } from './countedQuantity';
import { openingCountPrompt } from './openingCountPrompt';

const item = { inventoryItemId: '1', name: 'Torta', unit: 'unidad', expectedQuantity: '6' };

test.each([
  ['none', 'before the answer', undefined, true],
  ['none', 'once counted', { done: true, required: true, items: [item] }, true],
  ['required', 'also of who may not count', { done: false, required: true, items: [] }, false],
  ['suggested', 'to who may count', { done: false, required: false, items: [item] }, true],
  ['none', 'for nothing to count', { done: false, required: false, items: [] }, true],
  ['none', 'to who may not count', { done: false, required: false, items: [item] }, false],
])('the count is %s %s', (prompt, _case, status, canCount) => {
  expect(openingCountPrompt(status, canCount)).toBe(prompt);
});

it('takes zero for a count, and a lone point or nothing for none', () => {
  const counts = ['1.5', '2.', '0', '.', ''].map(countedQuantity);
  expect(counts).toEqual([1.5, 2, 0, null, null]);
});
