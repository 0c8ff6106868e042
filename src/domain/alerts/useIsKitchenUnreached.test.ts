/*
 * Walks one mounted hook through a demo shift whose kitchen first has no screen and no order from
 * a table. Orders, completion mode, printers and the kitchen switch then change in turn, each
 * followed by a refetch or rerender. Order matters, since the hook remembers a branch and mode in
 * which it has once seen cooking.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { orderView } from '#demo/flows/orderBook';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { showOrder } from '@/domain/orders/showOrder';
import { setPrintHealth } from './printHealth';
import { useIsKitchenUnreached } from './useIsKitchenUnreached';

const printers = { known: false as boolean | undefined };
setPrintHealth({
  useUnprintedCount: () => 0,
  useHasPrinters: () => printers.known,
  useHasTicketsOnPaper: () => false,
  SheetHost: () => null,
});

const isRead = () => waitFor(() => expect(queryClient.isFetching()).toBe(0));

it('is told from the first dish that somebody has to cook until there is a screen or a printer', async () => {
  setPermissionEnforcement(true);
  const shift = await startTestShift();
  const { state } = shift.demo;
  const { setBranch } = shift;
  // Copied before the clearing, to be put back at the end.
  const screens = [...state.kdsScreens];
  const atTable = [...state.orders.values()].find(({ tableId }) => tableId);
  if (!atTable) throw new Error('Nobody sits at a table.');
  state.kdsScreens.clear();
  for (const [id, { tableId }] of state.orders) if (tableId) state.orders.delete(id);

  const { result, rerender } = renderHook(useIsKitchenUnreached, { wrapper: shift.wrapper });
  const readAgain = () => act(() => queryClient.refetchQueries());
  // Orders are asked for once screen and printer are both known to be lacking, so the false below
  // is a verdict on the orders and not on data still loading.
  await waitFor(() => expect(shift.takeCalls()).toContain('GET pos-orders'));
  await isRead();
  // The counter hands over what it sells, unless the branch waits for its kitchen.
  expect(state.orders.size).toBeGreaterThan(0);
  expect(result.current).toBe(false);
  // The mode is part of what the hook remembers: having seen cooking under the first does not
  // carry over to the second.
  for (const mode of ['AUTO_UNLESS_IN_KITCHEN', 'AUTO_ON_PAYMENT'] as const) {
    setBranch({ posOrderCompletionMode: mode });
    await readAgain();
    expect(result.current).toBe(mode === 'AUTO_UNLESS_IN_KITCHEN');
  }

  // Goes into the client's cache alone; the shift's own orders lost it above.
  await act(async () => showOrder(queryClient, orderView(atTable)));
  expect(result.current).toBe(true);
  await readAgain();
  // The refetch drops that order from the list, and the remembered kitchen keeps the answer true.
  expect(result.current).toBe(true);

  // Undefined means that nobody can tell, which must not raise the alarm any more than a known
  // printer does.
  for (const known of [true, undefined]) {
    printers.known = known;
    rerender({});
    expect(result.current).toBe(false);
  }
  printers.known = false;
  setBranch({ kdsEnabled: false });
  await readAgain();
  expect(result.current).toBe(false);
  setBranch({ kdsEnabled: true });
  await readAgain();
  expect(result.current).toBe(true);
  for (const [id, screen] of screens) state.kdsScreens.set(id, screen);
  await readAgain();
  expect(result.current).toBe(false);

  await shift.end();
  setPermissionEnforcement(false);
});
