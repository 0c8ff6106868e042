/*
 * Drives the terminal's hook against a demo service whose answers can be refused or delayed, to
 * show what stays on sale when reads fail, stop or belong to another branch. Each test starts its
 * own shift, changes the demo's data or adds a switch, and then watches what the hook returns.
 * Waits of half a minute are replaced by running the recorded interval callbacks, so tests that
 * need them spy on setInterval before they open the terminal.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { itemId } from '#demo/seed/inventory';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { changeBranch } from '@/core/session/changeBranch';
import { currentAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { canAddUnits } from '@/domain/catalog/availability/headroom';
import { posBlock } from '@/domain/catalog/availability/posBlock';
import { findProducts } from '@/domain/catalog/products/findProducts';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { usePosTerminal, useTerminalAhead } from './usePosTerminal';

let shift: Awaited<ReturnType<typeof startTestShift>>;
const SOLD = { salesChannel: 'BOTH', isAvailableAtBranch: true } as const;

/**
 * Hands back the live result: result.current is the latest drawing, while a list taken out of it
 * stays as it was then.
 */
const openTerminal = () => renderHook(usePosTerminal, { wrapper: shift.wrapper }).result;

/** The business has a shop beside its kitchen. */
function addGoods(count: number) {
  const { products } = shift.demo.state;
  const [sample] = products.values();
  // The copies are shallow and come last in the map. All share the sample's soldOutAt array.
  for (let number = 1; sample && number <= count; number++) {
    products.set(`goods ${number}`, { ...sample, id: `goods ${number}`, name: `Vino ${number}` });
  }
}

beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
});
afterEach(() => shift.end());

it('asks for its products before it is drawn, though something else may need them later', async () => {
  const wrapper = { wrapper: shift.wrapper };
  // An observer that may not fetch is there first, so the read ahead has to start although the
  // query is already known.
  renderHook(() => useAllProducts({ isActive: true }, { enabled: false }), wrapper);
  renderHook(useTerminalAhead, wrapper);
  const asked = () => shift.demo.switches.received.filter(({ path }) => path === 'products');
  await waitFor(() => expect(asked()).toHaveLength(1));
});

it('goes on with the products that it has when reading them again fails', async () => {
  const result = openTerminal();
  await waitFor(() => expect(result.current.list.length).toBeGreaterThan(0));
  // Kept from before the failure, to compare with afterwards.
  const { list } = result.current;
  expect(list.map(({ name }) => name).slice(0, 2)).toEqual(['Aceitunas de Azapa', 'Agua mineral']);

  shift.demo.switches.add({ path: 'products', answer: { status: 403 } });
  await act(() => result.current.refetch());
  // A failed repeat leaves the old data in place, and isError tells only of a first read that
  // failed.
  expect(result.current).toMatchObject({ isError: false, isLoading: false, list });
});

it('sells the first products while the rest is on its way, and also when the rest is lost', async () => {
  // With the kitchen's own dishes this makes more than the 100 products of one page, so there is a
  // second page to lose.
  addGoods(100);
  shift.demo.switches.add({
    path: 'products',
    when: ({ query }) => query.page === '2',
    delayMs: 300,
    answer: { status: 403 },
  });
  const result = openTerminal();
  await waitFor(() => expect(result.current.list).toHaveLength(100));
  // The whole catalogue is still pending here, and the list comes from the first page alone.
  expect(result.current).toMatchObject({ isLoading: true, isError: false });
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(result.current.list).toHaveLength(100);
  // Whoever looks for one of the others finds it all the same.
  await act(() => findProducts({ search: 'vino 100', limit: 5, isActive: true }));
  expect(result.current.list.map(({ name }) => name)).toContain('Vino 100');

  shift.demo.switches.add({ path: 'products', answer: { status: 403 } });
  await act(() => result.current.refetch());
  expect(result.current.isError).toBe(true);
  // The 100 of the first page and the one that was searched for: another failed read takes neither
  // away.
  expect(result.current.list).toHaveLength(101);

  // They are no other branch's.
  shift.demo.switches.add({ path: 'products', answer: { status: 403 } });
  await act(() => changeBranch(BRANCHES.beach));
  // An error with an empty list shows that nothing of the former branch fills the gap.
  expect(result.current).toMatchObject({ isError: true, list: [] });

  await act(() => result.current.refetch());
  expect(result.current.isError).toBe(false);
  // Now the second page has come too: 100 goods and the kitchen's dishes.
  expect(result.current.list.length).toBeGreaterThan(100);
});

it('never passes for an empty catalogue while a change of branch stops the first read', async () => {
  const result = openTerminal();
  // A first read that is cancelled goes back to pending, with neither data nor error, so the empty
  // list must still count as loading.
  await act(() => queryClient.cancelQueries());
  expect(result.current).toMatchObject({ isLoading: true, list: [] });
});

/** Lets half a minute pass for whatever asks again by then. */
function passHalfMinute({ mock }: jest.SpyInstance) {
  act(() => {
    // Runs each callback of that delay once, and leaves timers of other lengths alone.
    for (const [ask, delay] of mock.calls) if (delay === 30_000) ask();
  });
}

// The rows stand for a short menu, a long one, and a long one with more sold out than the 20 that
// one round asks about. Of 25 goods, at least five wait for the next round, where those not yet
// asked come first.
it.each([
  ['Charquicán', 0, 0],
  ['Charquicán', 300, 0],
  ['Vino 300', 300, 25],
])(
  'sells %s again within half a minute after a colleague no longer marks it as sold out, beside %i goods of a shop, %i of them sold out',
  async (dish, others, soldOut) => {
    addGoods(others);
    const { products } = shift.demo.state;
    // Counted from the size, since slice(-0) would take every product where none is to be sold
    // out.
    for (const goods of [...products.values()].slice(products.size - soldOut)) {
      // A new array for each: pushing to the shared one would mark the sample and all its copies.
      goods.soldOutAt = [BRANCHES.center];
    }
    const id = [...products.values()].find(({ name }) => name === dish)?.id;
    const intervals = jest.spyOn(globalThis, 'setInterval');
    // Goes straight to the service, as from a colleague's device, and not through anything the
    // terminal does itself.
    const mark = (available: boolean) =>
      apiClient.patch(`products/${id}/availability`, { json: { available } });
    await mark(false);
    const result = openTerminal();
    const isSold = () => result.current.list.find(({ name }) => name === dish)?.isAvailableAtBranch;
    await waitFor(() => expect(isSold()).toBe(false));
    // The first round must be over, or it could bring the good news and the interval would prove
    // nothing.
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    await mark(true);
    passHalfMinute(intervals);
    await waitFor(() => expect(isSold()).toBe(true));
  },
);

it('sells on what it knew of a page over which the service stumbles', async () => {
  addGoods(300);
  const result = openTerminal();
  await waitFor(() => expect(result.current.list.length).toBeGreaterThan(300));
  const { list } = result.current;
  const isThird = ({ query }: { query: Record<string, string> }) => query.page === '3';
  // Fails the third page again and again, so that asking once more doesn't rescue it.
  shift.demo.switches.add({ path: 'products', when: isThird, times: 9, answer: { status: 500 } });
  await act(() => result.current.refetch());
  // The same length means that the third page's products were kept, not dropped from the list.
  expect(result.current.list).toHaveLength(list.length);
  expect(result.current.isError).toBe(false);
});

describe('a dish without ingredients', () => {
  const CLAMS = productId('Machas a la parmesana');
  const stockAt = ({ availability }: ReturnType<typeof usePosTerminal>) => availability.get(CLAMS);
  // Asks as the cart does, outside the hook and with no lines yet, so that both views of the stock
  // are checked.
  const isRefused = () => !canAddUnits([], currentAvailability(), { productId: CLAMS });

  it('is sold again within half a minute after somebody has restocked it', async () => {
    const intervals = jest.spyOn(globalThis, 'setInterval');
    const result = openTerminal();
    await waitFor(() => expect(posBlock(SOLD, stockAt(result.current))).toBe('sold-out'));
    // Changes the demo's stock behind the terminal's back: only asking again can bring it to
    // light.
    Object.assign(shift.demo.state.inventoryItems.get(itemId('Machas')) ?? {}, {
      quantityOnHand: '100',
    });
    passHalfMinute(intervals);
    await waitFor(() => expect(posBlock(SOLD, stockAt(result.current))).toBeNull());
    expect(isRefused()).toBe(false);
  });

  it('is sold, and still shown as sold out, where the branch lets its stock go below zero', async () => {
    const { settings = {} } = shift.demo.state.branches.get(BRANCHES.center) ?? {};
    // Has to happen before the terminal opens and reads the branch's rules.
    settings.inventoryBlockOnInsufficient = false;
    const result = openTerminal();
    await waitFor(() => expect(stockAt(result.current)?.remaining).toBe(0));
    // Remaining stays at zero while the block is lifted: the count is only shown, and the setting
    // decides.
    await waitFor(() => expect(posBlock(SOLD, stockAt(result.current))).toBeNull());
    expect(isRefused()).toBe(false);
  });
});

it('refuses nothing because another branch has run out of it', async () => {
  const result = openTerminal();
  // An index that had never been filled would be empty after the change as well, and prove
  // nothing.
  await waitFor(() => expect(result.current.availability.size).toBeGreaterThan(0));
  const stew = shift.demo.state.products.get(productId('Charquicán'));
  stew?.soldOutAt.push(BRANCHES.center);
  // Holds back searches only, so that this one is asked in the old branch and answered in the new.
  shift.demo.switches.add({
    path: 'products',
    when: ({ query }) => Boolean(query.search),
    delayMs: 500,
  });
  const search = findProducts({ search: 'charq', limit: 5 });

  // The new branch gets no index of its own, so whatever were still there would be the old one's.
  shift.demo.switches.add({ path: 'product-recipes/availability', answer: { status: 403 } });
  await act(() => changeBranch(BRANCHES.beach));
  expect(result.current.availability.size).toBe(0);
  expect(currentAvailability().bySize.length).toBe(0);
  // The late answer speaks for the old branch. Its caller gets it, but the list below must not
  // take it over.
  expect(await act(() => search)).toMatchObject([{ isAvailableAtBranch: false }]);
  expect(result.current.list.find(({ id }) => id === stew?.id)?.isAvailableAtBranch).toBe(true);
});
