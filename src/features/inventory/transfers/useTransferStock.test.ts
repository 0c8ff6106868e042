/*
 * Drives the transfer hook against the demo's stock and checks that goods leave the shelf once, or
 * that people hear of it when they left twice. It is one continuous story: the same form, stock
 * record and spies go through a refusal, a lost connection, a lost answer and doubled requests.
 * Fields, counts and numbers of calls carry over from part to part, so the order matters.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { countByBranch } from '#demo/seed/branchStock';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useInventory } from '@/domain/stock/branch-stock/branchStockQueries';
import type { BranchStockRow } from '@/domain/stock/branch-stock/types';
import { useTransferStock } from './useTransferStock';

test('goods go to another branch once: after a refusal or a lost answer, what lies on both shelves tells', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const shift = await startTestShift();
  const { state, switches } = shift.demo;
  countByBranch(state, RESTAURANT);
  const source = BRANCHES.center;
  const stored = [...state.branchStock.values()].find(({ branchId }) => branchId === source);
  if (!stored) throw new Error('the branch counts nothing');

  const stock = renderHook(() => useInventory(source, 20), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(stock.current.data?.items[0]?.quantityOnHand).toBe('24'));
  // The story relies on this first row and the stored record being the same goods: what is written
  // to the one is read in the other.
  const row = stock.current.data?.items[0] as BranchStockRow;
  const reading = {
    isRefetchError: false,
    isFetching: false,
    refetch: () => stock.current.refetch(),
  };
  const onDone = jest.fn();
  // The row handed in stays that of the first reading. The form therefore checks each quantity
  // against 24, whatever the store holds by then.
  const form = renderHook(() => useTransferStock({ branchId: source, row, reading }, onDone), {
    wrapper: shift.wrapper,
  }).result;
  act(() => form.current.change({ branchId: BRANCHES.beach, quantity: '10' }));

  // The count drops unseen by the form: 10 passes its check against 24, and the demo, with 4 left,
  // refuses.
  stored.quantityOnHand = '4';
  act(() => form.current.submit());
  await waitFor(() => expect(form.current.failure?.title).toBe('No se pudo transferir.'));
  // Nothing here asks for a new reading; the attempt itself brings the 4 into the list. A refusal
  // is a clear answer, so nothing is uncertain.
  await waitFor(() => expect(stock.current.data?.items[0]?.quantityOnHand).toBe('4'));
  expect(form.current.isUncertain).toBe(false);

  // Without a connection the stock can't be read ahead of the write, so nothing is sent and there
  // is nothing to doubt.
  switches.setOffline(true);
  act(() => form.current.submit());
  await waitFor(() => expect(form.current.isPending).toBe(false));
  expect(form.current.failure).toMatchObject({ title: 'No se pudo transferir.' });
  expect(form.current.isUncertain).toBe(false);
  switches.setOffline(false);

  // Done, and only its answer was lost.
  const say = jest.fn();
  setToastAdapter({ add: say });
  const left = () => [...state.branchStock.values()].find(({ id }) => id === stored.id);
  stored.quantityOnHand = '28';
  await act(() => stock.current.refetch());
  act(() => form.current.change({ quantity: '20' }));
  // The transfer is carried out and only its answer goes missing: 28 less 20 leaves 8, and the
  // form still finishes.
  switches.add({ method: 'POST', path: '**/transfer', lose: 'answer' });
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect(left()?.quantityOnHand).toBe('8');

  // Done, and the second sending of the same is refused, because too little is left.
  stored.quantityOnHand = '28';
  // Posts are repeated until the mock is restored. The fields still hold 20, so the first takes 28
  // down to 8 and the second finds too little.
  let twice = repeatPosts();
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(2));
  twice.mockRestore();
  expect(left()?.quantityOnHand).toBe('8');
  expect(say.mock.lastCall?.[0].title).toBe('La transferencia figura hecha');

  // There was enough for both.
  stored.quantityOnHand = '28';
  // Now both copies fit: 28 less 5 and 5 again leaves 18, which the notice has to own up to.
  act(() => form.current.change({ quantity: '5' }));
  twice = repeatPosts();
  act(() => form.current.submit());
  await waitFor(() => expect(say.mock.lastCall?.[0].title).toContain('transferido dos veces'));
  twice.mockRestore();
  expect(left()?.quantityOnHand).toBe('18');
  const { action } = say.mock.lastCall?.[0] ?? {};
  // Pressed twice on purpose: both presses report 23, which is 18 plus 5, so the surplus comes
  // back only once.
  action.onPress();
  action.onPress();
  await waitFor(() =>
    expect(
      say.mock.calls.filter(
        ([{ description }]) => description === 'Empanada de pino · Estándar: acá hay 23.',
      ),
    ).toHaveLength(2),
  );
  expect(left()?.quantityOnHand).toBe('23');

  // Goods leave the other branch by the hand of whoever may send them there.
  say.mockClear();
  setPermissionEnforcement(true);
  const { permissions } = useCurrentUserStore.getState();
  // The right covers the sending branch alone. Taking the surplus back would move goods out of the
  // other one, so the notice must come without its action.
  const here = { scope: 'BRANCH_SCOPED', branchIds: [source] } as const;
  useCurrentUserStore.setState({ permissions: { ...permissions, INVENTORY_TRANSFER: here } });
  // The shelf still holds 23 and the field 5, enough for both copies once more.
  twice = repeatPosts();
  act(() => form.current.submit());
  await waitFor(() => expect(say.mock.lastCall?.[0].title).toContain('transferido dos veces'));
  twice.mockRestore();
  expect(say.mock.lastCall?.[0].action).toBeUndefined();
  setPermissionEnforcement(false);
  await shift.end();
});
