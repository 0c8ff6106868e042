/*
 * Runs the terminal's catalog together with the add flow against a demo shop whose menu is longer
 * than LONG_LIST. Each test lets the hooks read the products, moves the clock ahead and then
 * changes the shop's data behind their back. What it expects can therefore come only from a newer
 * read, not from the first list.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { menuId } from '#demo/seed/menus';
import { setClockAhead } from '#tests/setClockAhead';
import { startTestShift } from '#tests/startTestShift';
import { LONG_LIST } from '@/core/cache/longLists';
import { shellStore } from '@/shell/shellStore';
import { useProductAddFlow } from '../add/useProductAddFlow';
import { useTerminalCatalog } from './useTerminalCatalog';

// With no effect on focus, the hooks render without a navigator.
jest.mock('expo-router', () => ({ useFocusEffect: () => undefined }));

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
});
afterEach(async () => {
  jest.restoreAllMocks();
  // The search lives in a store shared by the tests, so an open one would filter the list of the
  // next.
  shellStore.getState().closeSearch();
  await shift.end();
});

/** The office puts it on the menu in force, too. */
function addGoods(names: readonly string[]) {
  // The first product and the first variant serve as patterns. The copies take the name as id,
  // which lets a test look them up by it.
  const { products, variants, menus } = shift.demo.state;
  const [wine] = products.values();
  const [bottle] = variants.values();
  if (!wine || !bottle) throw new Error('Nothing is sold.');
  for (const name of names) {
    // Each copy needs a soldOutAt array of its own. With the shared one of the pattern, marking
    // 'Vino 7' would mark the other wines too.
    products.set(name, { ...wine, id: name, name, soldOutAt: [] });
    variants.set(name, { ...bottle, id: name, productId: name, price: '6600.00' });
    menus.get(menuId('Carta'))?.products.push({ id: name, productId: name });
  }
}

/** The terminal of a shop, some minutes after it has read its products. */
async function openShop() {
  addGoods(Array.from({ length: LONG_LIST }, (_, number) => `Vino ${number}`));
  const { result } = renderHook(() => ({ ...useTerminalCatalog(), flow: useProductAddFlow() }), {
    wrapper: shift.wrapper,
  });
  const shown = () => result.current.browsing.list.map(({ name }) => name);
  // The added wines alone equal LONG_LIST, so the count exceeds it once the seeded products are
  // there as well.
  await waitFor(() => expect(shown().length).toBeGreaterThan(LONG_LIST));
  await waitFor(() => expect(result.current.menu.selectedMenuId).toBe(menuId('Carta')));
  // Only after both waits, so that the first reading is six minutes old when a test goes on.
  setClockAhead(6 * 60_000);
  return { result, shown };
}

it('finds what the office has added to a long menu since that was read', async () => {
  const { shown } = await openShop();
  addGoods(['Zapallo en conserva']);
  act(() => {
    shellStore.getState().openSearch();
    shellStore.getState().setSearchQuery('zapallo');
  });
  await waitFor(() => expect(shown()).toEqual(['Zapallo en conserva']));
});

it('what is chosen from a long menu costs what it costs now, and shows as sold out once somebody has marked it', async () => {
  const { result } = await openShop();
  const find = () => result.current.products.list.find(({ name }) => name === 'Vino 7');
  const known = find();
  if (!known) throw new Error('There is no wine.');
  const { products, variants } = shift.demo.state;
  // The known product still costs 6600.00. Seeing 7700.00 in the flow proves that selecting it has
  // read it again.
  Object.assign(variants.get('Vino 7') ?? {}, { price: '7700.00' });
  products.get('Vino 7')?.soldOutAt.push(BRANCHES.center);
  act(() => result.current.flow.select(known));
  await waitFor(() => expect(result.current.flow.pending?.product.defaultPrice).toBe('7700.00'));
  expect(find()).toMatchObject({ defaultPrice: '7700.00', isAvailableAtBranch: false });
});
