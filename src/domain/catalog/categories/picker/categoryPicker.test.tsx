/*
 * Tests the grouping, the search and the picker field over one small set of categories. The two
 * pure functions are called directly; the field is rendered inside a form that holds the chosen
 * id, because it shows whatever value it is given. Names with accents and Ñ are there to test the
 * sorting.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { PhoneFrame } from '#tests/PhoneFrame';
import type { Category } from '../types';
import { CategoryField } from './CategoryField';
import { buildCategoryTree, filterCategories } from './categoryTree';

const category = (name: string, parentId: string | null = null, productCount = 0): Category => ({
  id: name,
  name,
  parentId,
  description: null,
  color: null,
  iconUrl: null,
  imageUrl: null,
  ticketPriority: 0,
  printStation: null,
  isActive: true,
  sortOrder: 0,
  productCount,
});

/**
 * Two entries are off the beaten track: the parent of Ácidos is not in the list, and Té verde
 * hangs two levels deep.
 */
const categories = [
  category('Ñoquis'),
  category('Té', 'Bebidas'),
  category('Bebidas'),
  category('Agua', 'Bebidas', 1),
  category('Ácidos', 'borrada'),
  category('Té verde', 'Té'),
];

it('puts categories under their parent, by name', () => {
  // Té verde appears nowhere here: its parent Té is in the list, so it is no root, and Té is no
  // root either.
  const tree = buildCategoryTree(categories).map(({ name, children }) =>
    [name, ...children.map((child) => child.name)].join('/'),
  );
  expect(tree).toEqual(['Ácidos', 'Bebidas/Agua/Té', 'Ñoquis']);
});

test.each([
  [' TÉ ', ['Té', 'Té verde']],
  ['   ', []],
])('finds %j at every level', (query, names) => {
  expect(filterCategories(categories, query).map(({ name }) => name)).toEqual(names);
});

function Form() {
  const [id, setId] = useState<string | null>(null);
  return <CategoryField value={id} categories={categories} onChange={setId} />;
}

it('chooses a category, and none again', () => {
  render(
    <PhoneFrame>
      <Form />
    </PhoneFrame>,
  );
  // Finds buttons by their accessible name, so the product count is part of it: "Agua, 1
  // producto".
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  press('Categoría: Sin categoría');
  fireEvent.changeText(screen.getByLabelText('Buscar categoría'), 'café');
  expect(screen.getByText('Sin categorías que coincidan con “café”.')).toBeVisible();
  press('Limpiar búsqueda');
  press('Agua, 1 producto');
  press('Categoría: Agua');
  press('Sin categoría');
  expect(screen.getByRole('button', { name: 'Categoría: Sin categoría' })).toBeVisible();
});
