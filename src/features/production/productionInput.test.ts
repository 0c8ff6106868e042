/*
 * Pins how typed text becomes the input of a recipe or a run: numbers, waste as a fraction, and
 * trimmed notes.
 */
import { toItemInputs, toRunInput } from './productionInput';

const flour = { inventoryItemId: 'flour', role: 'INPUT' } as const;
const dough = { inventoryItemId: 'dough', role: 'OUTPUT' } as const;

test('quantities go out as numbers, and a waste only with what is used up', () => {
  // The 12.5 percent becomes 0.125, a waste of 0 leaves the factor out, and the 10 typed on an
  // output is dropped.
  const lines = [
    { ...flour, quantity: '0.25', waste: '12.5' },
    { ...flour, quantity: '1.', waste: '0' },
    { ...dough, quantity: '1500', waste: '10' },
  ];
  expect(toItemInputs(lines)).toEqual([
    { ...flour, quantity: 0.25, wasteFactor: 0.125 },
    { ...flour, quantity: 1 },
    { ...dough, quantity: 1500 },
  ]);
});

test('a run is so many batches of a recipe, or its own lines', () => {
  const recipe = { mode: 'recipe', recipeId: 'r1' } as const;
  // The note is only a space, so it trims to nothing and adds no key.
  expect(toRunInput({ ...recipe, multiplier: '1.5', note: ' ' })).toEqual({
    recipeId: 'r1',
    multiplier: 1.5,
  });
  expect(toRunInput({ lines: [{ ...dough, quantity: '4' }], note: ' Turno 2 ' })).toEqual({
    items: [{ ...dough, quantity: 4 }],
    notes: 'Turno 2',
  });
});
