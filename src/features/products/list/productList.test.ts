/*
 * Checks the search and category filter, the wording of the summary and the number of columns for
 * a window and a list.
 */
import type { Product } from '@/domain/catalog/products/types';
import { columnsFor } from './columnsFor';
import { filterProducts, productsSummary } from './productList';

/**
 * The cast allows partial products; the filter reads only the name and the category.
 */
const products = [
  { name: 'Café helado', categoryId: 'coffee' },
  { name: 'CAFÉ con leche', categoryId: 'coffee' },
  { name: 'Torta de café', categoryId: 'cakes' },
] as Product[];

// Spaces around the text are dropped, so the one in the third case leaves just the category to
// filter by.
test.each([
  [' café ', null, 3],
  ['cafe', null, 0],
  ['  ', 'coffee', 2],
  ['torta', 'coffee', 0],
])('a search for %j in the category %j finds %i', (search, categoryId, count) => {
  expect(filterProducts(products, { search, categoryId })).toHaveLength(count);
});

test.each([
  [1, 0, false, '1 producto · 0 categorías'],
  [0, 1, false, '0 productos · 1 categoría'],
  [1000, 12, true, '1000+ productos (no se cargó todo) · 12 categorías'],
])('%i products and %i categories', (count, categories, truncated, summary) => {
  expect(productsSummary(count, categories, truncated)).toBe(summary);
});

// In the last case the list is the limit: 462 / 320 gives 1 row column and 462 / 156 gives 2 card
// columns.
test.each([
  [360, 360, 1, 2],
  [768, 768, 2, 3],
  [1280, 898, 2, 4],
  // Beside the open navigation.
  [844, 462, 1, 2],
])('a window of %i with a list of %i has %i and %i columns', (window, list, rows, cards) => {
  expect([columnsFor('list', window, list), columnsFor('card', window, list)]).toEqual([
    rows,
    cards,
  ]);
});
