/*
 * Runs a list with two levels of nesting and a missing parent through the grouping, and compares
 * order and indentation at once.
 */
import type { Category } from '@/domain/catalog/categories/types';
import { categoryRows } from './categoryRows';

it('shows every category once, though its parent is missing or has a parent itself', () => {
  // Each name points to its parent. "Té verde" lies below a nested one, so it stands at the top.
  const parents = {
    'Té verde': 'Té',
    Té: 'Bebidas',
    Pan: null,
    Bebidas: null,
    Agua: 'Bebidas',
    Queso: 'deleted',
    Quesillo: 'Queso',
  };
  const categories = Object.entries(parents).map(([id, parentId]) => ({ id, parentId }));
  const rows = categoryRows(categories as Category[]);
  expect(rows.map(({ category, isNested }) => `${isNested ? '- ' : ''}${category.id}`)).toEqual([
    'Té verde',
    'Pan',
    'Bebidas',
    '- Té',
    '- Agua',
    'Queso',
    'Quesillo',
  ]);
});
