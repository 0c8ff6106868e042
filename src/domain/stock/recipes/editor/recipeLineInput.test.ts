/*
 * Checks how typed quantities and waste become stored decimal texts, and how a stored waste turns
 * back into a percentage.
 */
import { recipeLineInput, wastePercent } from './recipeLineInput';

test.each([
  ['0.25', 'kg', '', 'kg', '0.25', '0'],
  ['0.250', 'kg', '10', 'kg', '0.25', '0.1'],
  ['250', 'g', '1.5', 'kg', '0.25', '0.015'],
  ['1.1', 'mg', '2.5', 'kg', '0.0000011', '0.025'],
  ['0.250', 'kg', '', 'Kg', '0.25', '0'],
  ['2', 'unidad', '', 'caja', '2', '0'],
])(
  '%s %s with %p %% lost is stored in %s as %s and %s',
  (quantity, unit, waste, own, ...stored) => {
    // The last two columns. 250 g with 1.5 % becomes 0.25 kg and 0.015, and "unidad" has no
    // conversion to "caja", so the 2 stays.
    const [quantityRequired, wasteFactor] = stored;
    const fields = { quantity, unit, waste };
    expect(recipeLineInput(fields, own)).toEqual({ quantityRequired, wasteFactor });
  },
);

test.each(['', '0', '0.0', '.'])('%p is no quantity', (quantity) => {
  expect(recipeLineInput({ quantity, unit: 'kg', waste: '' }, 'kg')).toBeNull();
});

it('shows a stored waste as it was typed', () => {
  expect(['0.1', '0.015', '0.29', '0', '0.00'].map(wastePercent)).toEqual([
    '10',
    '1.5',
    '29',
    '',
    '',
  ]);
});
