/*
 * Checks the column counts where another column starts to fit, and beyond both limits.
 */
import { productGridColumns } from './productGridColumns';

test.each([
  ['card', [320, 571, 572, 752, 932, 1112, 2000], [2, 2, 3, 4, 5, 6, 6]],
  ['list', [767, 768], [1, 2]],
] as const)('columns of the %s view at %j', (view, widths, columns) => {
  expect(widths.map((width) => productGridColumns(width, view))).toEqual(columns);
});
