/*
 * Tests which products the terminal offers as the menu in force, the cashier's own choice of menu,
 * a category and a search act on each other. Both hooks run together against the shared query
 * client, whose queries are disabled, so they see just what a test writes into the cache. A fake
 * clock lets a test age an answer or end a pause in typing. Menus, branch and search are set anew
 * before each test, and the cache is emptied after it.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import { createElement, type ReactNode } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { menuKeys } from '@/core/cache/queryKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { Category } from '@/domain/catalog/categories/types';
import type { Menu } from '@/domain/catalog/menus/types';
import type { Product } from '@/domain/catalog/products/types';
import { shellStore } from '@/shell/shellStore';
import { useCatalogBrowseState } from './useCatalogBrowseState';
import { useMenuFilter } from './useMenuFilter';

const MINUTE = 60_000;

/**
 * The name serves as the id, so that menus can list products by name. Two names hold "cafe"
 * without the accent, which shows whether a search for "café" tells them apart.
 */
const PRODUCTS = [
  ['Café con leche', 'hot'],
  ['Cafe helado', 'cold'],
  ['Té', 'hot'],
  ['Descafeinado', null],
].map(([name, categoryId]) => ({ id: name, name, categoryId }) as Product);

const menu = (id: string, products: string[], isActive = true) =>
  ({ id, name: id, isActive, products: products.map((productId) => ({ productId })) }) as Menu;

/** The terminal, with its own way to show the menu that is in force. */
function openCatalog() {
  const wrapper = ({ children }: { children: ReactNode }) =>
    createElement(QueryClientProvider, { client: queryClient }, children);
  return renderHook(
    (_redraw: unknown) => {
      // The menu filter runs first, since browsing starts from its productIds and selectedMenuId.
      const menus = useMenuFilter();
      const { productIds, selectedMenuId: selectedId } = menus;
      const categories = [{ id: 'hot' }, { id: 'cold' }] as Category[];
      return { menus, ...useCatalogBrowseState(PRODUCTS, categories, { productIds, selectedId }) };
    },
    { wrapper },
  );
}

/**
 * Dates the answer minutesAgo back, which is what its age is counted from. A null menuId stores
 * null itself, the answer that no menu is in force.
 */
const menuInForce = (menuId: string | null, minutesAgo = 0) =>
  act(async () => {
    const updatedAt = Date.now() - minutesAgo * MINUTE;
    const answer = menuId && { menuId, name: menuId };
    queryClient.setQueryData(menuKeys.active('center'), answer, { updatedAt });
  });

const type = (text: string) => act(() => shellStore.getState().setSearchQuery(text));
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
const namesOf = ({ list }: { list: readonly Product[] }) => list.map(({ name }) => name);

beforeEach(() => {
  jest.useFakeTimers();
  queryClient.setDefaultOptions({ queries: { enabled: false } });
  // Has to be the branch in the key that menuInForce writes to.
  useCurrentUserStore.setState({ activeBranchId: 'center' });
  // useCatalogBrowseState takes the text for empty unless isSearchActive is set.
  shellStore.setState({ isSearchActive: true, searchQuery: '' });
  const menus = [
    menu('Desayuno', ['Té', 'Café con leche']),
    menu('Vacía', []),
    menu('Cena', ['Té']),
  ];
  queryClient.setQueryData(menuKeys.list(), menus);
});
afterEach(() => queryClient.clear());

it('offers the menu in force until its answer is an hour old, and then everything', async () => {
  await menuInForce('Desayuno', 50);
  const { result: catalog, rerender } = openCatalog();
  const { list } = catalog.current;
  // In the order of PRODUCTS, though the menu lists 'Té' first: a menu filters and doesn't sort.
  expect(namesOf({ list })).toEqual(['Café con leche', 'Té']);
  // Whatever else changes at the terminal leaves the products as they are drawn.
  rerender({});
  expect(catalog.current.list).toBe(list);

  // 50 minutes and 11 more make 61, just past the hour.
  pass(11 * MINUTE);
  expect(catalog.current.menus).toMatchObject({ activeMenuId: null, selectedMenuId: null });
  expect(namesOf(catalog.current)).toHaveLength(4);
  await menuInForce('Cena');
  expect(namesOf(catalog.current)).toEqual(['Té']);

  // As the device kept it from the day before.
  await menuInForce('Desayuno', 14 * 60);
  expect(namesOf(openCatalog().result.current)).toHaveLength(4);
});

it('shows everything again when the menu has nothing of the category any more', async () => {
  await menuInForce('Desayuno');
  const { result: catalog } = openCatalog();
  act(() => catalog.current.selectCategory('hot'));
  await menuInForce('Cena');
  // 'Té' is in 'hot' too, so the choice outlives this change of menu. 'Tarde' has only a cold
  // product, which makes it give way.
  expect(catalog.current).toMatchObject({ categoryId: 'hot' });
  const cold = [menu('Cena', ['Té']), menu('Tarde', ['Cafe helado'])];
  await act(async () => queryClient.setQueryData(menuKeys.list(), cold));
  await menuInForce('Tarde');
  expect(catalog.current).toMatchObject({ categoryId: null });
  expect(namesOf(catalog.current)).toEqual(['Cafe helado']);
  // Asked for, an empty category stays one.
  act(() => catalog.current.selectCategory('hot'));
  // The choice was noted as empty under 'Tarde', and as long as that menu stays selected it isn't
  // dropped.
  expect(namesOf(catalog.current)).toEqual([]);

  // The office takes out of the menu what the cashier is looking at.
  act(() => catalog.current.selectCategory('cold'));
  const teaOnly = [menu('Tarde', ['Té'])];
  await act(async () => queryClient.setQueryData(menuKeys.list(), teaOnly));
  // 'cold' still had 'Cafe helado' when it was chosen, so it wasn't noted as empty and gives way
  // once the product leaves the menu.
  expect(namesOf(catalog.current)).toEqual(['Té']);
});

it("keeps the cashier's own choice of menu, all of them included", async () => {
  await menuInForce('Cena');
  const { result: catalog } = openCatalog();
  const choose = (id: string | null) => act(() => catalog.current.menus.setMenuOverride(id));
  // Null is kept as a choice of everything, unlike undefined, which follows the menu in force.
  choose(null);
  await menuInForce('Desayuno');
  expect(catalog.current).toMatchObject({ isFiltered: false, menus: { activeMenuId: 'Desayuno' } });
  expect(namesOf(catalog.current)).toHaveLength(4);

  // Nobody has filled it yet.
  choose('Vacía');
  expect(catalog.current.menus.selectedMenuId).toBe('Vacía');
  // The empty menu stays selected, yet doesn't narrow the products.
  expect(namesOf(catalog.current)).toHaveLength(4);

  choose('Cena');
  // The chosen menu keeps its id but is no longer active, and 'Desayuno', which is in force, has
  // left the list as well.
  await act(async () => queryClient.setQueryData(menuKeys.list(), [menu('Cena', ['Té'], false)]));
  expect(catalog.current.menus.selectedMenuId).toBeNull();
  expect(namesOf(catalog.current)).toHaveLength(4);
});

it('follows the menu in force again once the cashier has gone back to it', async () => {
  await menuInForce('Desayuno');
  const { result: catalog } = openCatalog();
  const choose = (id: string | null) => act(() => catalog.current.menus.setMenuOverride(id));
  choose(null);
  // Choosing the menu in force clears the override instead of storing its id, so 'Cena' can take
  // over below.
  choose('Desayuno');
  expect(catalog.current.menus.selectedMenuId).toBe('Desayuno');
  await menuInForce('Cena');
  expect(catalog.current.menus.selectedMenuId).toBe('Cena');

  // With none in force, everything is a choice of its own.
  await menuInForce(null);
  // activeMenuId is null here too. setMenuOverride tests for null before it compares the two;
  // without that, this choice would be cleared and 'Desayuno' would be selected next.
  choose(null);
  await menuInForce('Desayuno');
  expect(catalog.current.menus.selectedMenuId).toBeNull();
});

it('searches names at a pause in typing, within the category, and ends a search at once', () => {
  const { result: catalog } = openCatalog();
  const everything = catalog.current.filterKey;
  type(' CAF');
  pass(100);
  type(' CAFÉ ');
  pass(100);
  // The pause counts from the last change: 200 ms after the first text and 100 ms after the
  // second, nothing is searched yet. 20 ms later it is.
  expect(namesOf(catalog.current)).toHaveLength(4);
  pass(20);
  expect(namesOf(catalog.current)).toEqual(['Café con leche']);
  expect(catalog.current.filterKey).not.toBe(everything);

  act(() => catalog.current.selectCategory('cold'));
  // The only cold product is spelled without the accent, so search and category together leave
  // nothing.
  expect(namesOf(catalog.current)).toEqual([]);
  expect(catalog.current.menuScoped).toHaveLength(4);
  type('');
  expect(namesOf(catalog.current)).toEqual(['Cafe helado']);
  // What was searched for before doesn't come back meanwhile.
  type('h');
  // Had "café" come back while "h" waits for its pause, the list would be empty.
  expect(namesOf(catalog.current)).toEqual(['Cafe helado']);
});
