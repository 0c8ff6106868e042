/*
 * Walks an accordion with one category from loading to loaded to empty. While a placeholder stands
 * in for missing products, the empty text must stay away; it may show only once `rest` is null and
 * the list is still empty. Fake timers let the test cross the short time in which a press is
 * ignored after rows have arrived.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { Category } from '@/domain/catalog/categories/types';
import type { Product } from '@/domain/catalog/products/types';
import { CategoryAccordion } from './CategoryAccordion';
import { ProductListSkeleton } from './ProductListSkeleton';

const DRINKS = { id: 'drinks', name: 'Bebidas', productCount: 2 } as Category;
const drink = (name: string) =>
  ({ id: name, name, categoryId: DRINKS.id, productType: 'SIMPLE' }) as Product;

test('an open category has none only once all are there, and a tap just then is not for what moved up', () => {
  jest.useFakeTimers();
  const onSelect = jest.fn();
  const accordion = (products: Product[], isWhole: boolean) => (
    <CategoryAccordion
      categories={[DRINKS]}
      products={products}
      rest={isWhole ? null : <ProductListSkeleton />}
      topInset={0}
      onSelectProduct={onSelect}
      availability={new Map()}
    />
  );
  render(accordion([], false));
  fireEvent.press(screen.getByRole('button', { name: 'Bebidas' }));
  expect(screen.getByLabelText('Cargando productos…')).toBeVisible();
  expect(screen.queryByText('Sin productos en esta categoría.')).toBeNull();

  screen.rerender(accordion([drink('Agua'), drink('Té')], true));
  fireEvent.press(screen.getByText('Agua'));
  expect(onSelect).not.toHaveBeenCalled();
  // The press above came in the same instant as the rows and was dropped. After 500 ms the same
  // press counts, once.
  act(() => jest.advanceTimersByTime(500));
  fireEvent.press(screen.getByText('Agua'));
  expect(onSelect).toHaveBeenCalledTimes(1);

  screen.rerender(accordion([], true));
  expect(screen.getByText('Sin productos en esta categoría.')).toBeVisible();
});
