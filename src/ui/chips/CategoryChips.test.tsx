/*
 * Checks the two roles of the launcher at the end of the bar: opening the picker and clearing the
 * filter.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { CategoryChips } from './CategoryChips';

const CATEGORIES = [{ id: 'tea', name: 'Té' }];

test('the launcher opens the picker, and clears the filter while there is one', () => {
  const onSelect = jest.fn();
  const onOpenPicker = jest.fn();
  const bar = { categories: CATEGORIES, color: '#10B981', onSelect, onOpenPicker };
  render(<CategoryChips {...bar} activeId={null} frequentsActive />);
  expect(screen.queryByRole('button', { selected: true })).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Ver todas las categorías' }));
  expect(onOpenPicker).toHaveBeenCalled();
  // The filter may name a category that is gone by now.
  screen.rerender(<CategoryChips {...bar} activeId="coffee" />);
  // "coffee" is not in `CATEGORIES`; the clearing button depends on `activeId` alone and so still
  // appears.
  fireEvent.press(screen.getByRole('button', { name: 'Quitar filtro de categoría' }));
  expect(onSelect).toHaveBeenCalledWith(null);
});
