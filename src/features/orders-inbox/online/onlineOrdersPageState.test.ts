/*
 * Checks the state behind the online orders page: which orders it lists and sums up, when it
 * counts as loading, and when it warns about automatic acceptance. The hook runs against the demo
 * backend, whose state is changed directly, before the first render or followed by an invalidation
 * that makes the queries ask again.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { useOnlineOrdersPageState } from './useOnlineOrdersPageState';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
});
afterEach(() => shift.end());

/** Everything that came after the first order is settled already. */
function bury(count: number) {
  const { onlineOrders } = shift.demo.state;
  const [first, second] = [...onlineOrders.values()];
  if (!first || !second) throw new Error('The lunch has two online orders.');
  second.status = 'CANCELLED';
  for (let index = 0; index < count; index++) {
    const id = `later-${index}`;
    onlineOrders.set(id, { ...second, id });
  }
  return first.id;
}

it.each([{}, { limit: 50 }])(
  'lists what waits to be accepted, however old it is: %j',
  async (options) => {
    const forgotten = bury(120);
    const { result } = renderHook(() => useOnlineOrdersPageState(options), shift);
    expect(result.current.summary).toBe('Cargando…');
    await waitFor(() => expect(result.current.isLoading).toBe(false));
    const size = options.limit ?? 100;
    // With 120 copies there are 122 orders. The waiting one lies beyond the first page, and is
    // added at its end: 101 rows for a page of 100, 51 for one of 50.
    expect(result.current.items.at(-1)?.id).toBe(forgotten);
    expect(result.current.summary).toBe(`${size + 1} de 122 pedidos`);

    act(result.current.loadMore);
    // Two pages and the waiting order make 101 rows for a size of 50; for 100 they would make 201,
    // so all 122 are shown.
    await waitFor(() => expect(result.current.items).toHaveLength(Math.min(2 * size + 1, 122)));
  },
);

it('goes on listing orders each time that the settings of the branch can not be read', async () => {
  const path = 'branches/*/settings';
  // Enough refusals to outlast the retries and the later refetch.
  shift.demo.switches.add({ path, times: 99, answer: { status: 503 } });
  const seen: boolean[] = [];
  const { result } = renderHook(() => {
    const state = useOnlineOrdersPageState();
    seen.push(state.isLoading);
    return state;
  }, shift);
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  // Forgets the first load. A query that failed without data is loading again on each refetch, and
  // that must not bring the whole page back to its loading state. Each render is recorded, as a
  // short flicker would be gone by the end.
  seen.length = 0;
  await act(() => queryClient.invalidateQueries());
  expect(new Set(seen)).toEqual(new Set([false]));
});

it('warns that nothing is accepted by itself while the shared till is closed', async () => {
  const { tills, branches } = shift.demo.state;
  const branch = branches.get(BRANCHES.center);
  if (branch) branch.settings.onlineOrderConfirmMode = 'AUTO';
  const { result } = renderHook(() => useOnlineOrdersPageState(), shift);
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  // Shows that the orders have arrived, so the false below isn't just the state before any answer.
  expect(result.current.items).toHaveLength(2);
  expect(result.current.autoAcceptBlocked).toBe(false);

  // The setting stays on AUTO; closing the tills alone must raise the warning.
  for (const till of tills.values()) till.status = 'CLOSED';
  await act(() => queryClient.invalidateQueries());
  expect(result.current.autoAcceptBlocked).toBe(true);
});
