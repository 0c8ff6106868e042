/*
 * Follows one new category through the conditions that decide whether cooks can read its dishes: a
 * product in it, tickets on paper, kitchen screens switched on, and a screen that receives it. The
 * steps build on each other, since each one changes the demo state that the former left behind, so
 * their order matters.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { kdsKeys } from '@/core/cache/queryKeys';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { allProductsQuery, useCreateSimpleProduct } from '@/domain/catalog/products/productQueries';
import { setPrintHealth } from './printHealth';
import { useUnservedNames } from './useUnservedNames';

/**
 * The hook below reads this at render time. Changing it tells React nothing, so a rerender has to
 * follow.
 */
let hasPaper = false;
setPrintHealth({
  useUnprintedCount: () => 0,
  useHasPrinters: () => undefined,
  useHasTicketsOnPaper: () => hasPaper,
  SheetHost: () => null,
});

it('names a new category from its first product until a screen receives it, where cooks have no paper', async () => {
  setPermissionEnforcement(true);
  const shift = await startTestShift();
  const { categories, kdsScreens, products } = shift.demo.state;
  const sweets = categories.get(categoryId('Postres'));
  if (!sweets) throw new Error('There are no desserts.');
  categories.set('ices', { ...sweets, id: 'ices', name: 'Helados' });
  const { result, rerender } = renderHook(
    () => ({ names: useUnservedNames(), create: useCreateSimpleProduct(() => {}) }),
    shift,
  );
  /** Whoever sells has the menu, whatever screen is open. */
  const menu = { ...allProductsQuery({ isActive: true }), staleTime: 0 };
  // The menu is fetched on its own because no component here keeps it mounted, and a staleTime of
  // 0 makes that fetch ignore what is cached.
  const readAgain = () =>
    act(() => Promise.all([queryClient.refetchQueries(), queryClient.fetchQuery(menu)]));
  const stations = kdsKeys.screens(BRANCHES.center);
  // An interval may be a function of the query, so it is called to learn what holds now. A number
  // counts as polling, false or undefined does not.
  const isPolled = () =>
    queryClient
      .getQueryCache()
      .findAll({ queryKey: stations })
      .some((query) =>
        query.observers.some(({ options: { refetchInterval } }) =>
          typeof refetchInterval === 'function' ? refetchInterval(query) : refetchInterval,
        ),
      );
  // An empty list is also what the hook gives before anything is read. Waiting for the request and
  // then for quiet makes the next expectation mean something.
  await waitFor(() => expect(shift.takeCalls()).toContain('GET categories'));
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(result.current.names).toEqual([]);

  await act(() => result.current.create.mutateAsync({ name: 'Cassata', categoryId: 'ices' }));
  await waitFor(() => expect(result.current.names).toEqual(['Helados']));
  hasPaper = true;
  rerender({});
  expect(result.current.names).toEqual([]);
  hasPaper = false;
  shift.setBranch({ kdsEnabled: false });
  await readAgain();
  expect(result.current.names).toEqual([]);
  shift.setBranch({ kdsEnabled: true });
  await readAgain();
  await waitFor(() => expect(result.current.names).toEqual(['Helados']));

  // Whoever hides a category goes on selling what is in it, unless that is switched off, too.
  Object.assign(categories.get('ices') ?? {}, { isActive: false });
  await readAgain();
  await waitFor(() => expect(result.current.names).toEqual(['Helados']));
  const cassata = [...products.values()].find(({ categoryId: id }) => id === 'ices');
  // Off, the only product no longer counts, so the name goes and the polling ends. On again, both
  // return, which shows that stopping is not final.
  for (const isActive of [false, true]) {
    Object.assign(cassata ?? {}, { isActive });
    await readAgain();
    await waitFor(() => expect(result.current.names).toEqual(isActive ? ['Helados'] : []));
    expect(isPolled()).toBe(isActive);
  }

  // Once a screen filters for the category, its dishes have a reader.
  [...kdsScreens.values()][0]?.filterCategoryIds.push('ices');
  await readAgain();
  expect(result.current.names).toEqual([]);

  await shift.end();
  setPermissionEnforcement(false);
});
