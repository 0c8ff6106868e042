import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { countByBranch } from '#demo/seed/branchStock';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useInventory } from '@/domain/stock/branch-stock/branchStockQueries';
import type { BranchStockRow } from '@/domain/stock/branch-stock/types';
import { useTransferStock } from './useTransferStock';

test('after a transfer that was refused or went unheard the stock of now shows, and only the first is to be repeated', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const shift = await startTestShift();
  const { state, switches } = shift.demo;
  countByBranch(state, RESTAURANT);
  const source = BRANCHES.center;
  const stored = [...state.branchStock.values()].find(({ branchId }) => branchId === source);
  if (!stored) throw new Error('the branch counts nothing');

  const stock = renderHook(() => useInventory(source, 20), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(stock.current.data?.items[0]?.quantityOnHand).toBe('24'));
  const row = stock.current.data?.items[0] as BranchStockRow;
  const reading = {
    isRefetchError: false,
    isFetching: false,
    refetch: (options?: { throwOnError?: boolean }) => stock.current.refetch(options),
  };
  const onDone = jest.fn();
  const form = renderHook(() => useTransferStock({ branchId: source, row, reading }, onDone), {
    wrapper: shift.wrapper,
  }).result;
  act(() => form.current.change({ branchId: BRANCHES.beach, quantity: '10' }));

  stored.quantityOnHand = '4';
  act(() => form.current.submit());
  await waitFor(() => expect(form.current.failure?.title).toBe('No se pudo transferir.'));
  await waitFor(() => expect(stock.current.data?.items[0]?.quantityOnHand).toBe('4'));
  expect(form.current.isUncertain).toBe(false);

  switches.setOffline(true);
  act(() => form.current.submit());
  await waitFor(() => expect(form.current.isPending).toBe(false), { timeout: 15_000 });
  expect(form.current.failure).toMatchObject({ title: 'No se pudo transferir.' });
  expect(form.current.isUncertain).toBe(false);
  switches.setOffline(false);

  stored.quantityOnHand = '20';
  switches.add({ method: 'POST', path: '**/transfer', lose: 'answer' });
  act(() => form.current.submit());
  await waitFor(() => expect(form.current.isUncertain).toBe(true));
  expect(form.current.failure).toBeNull();
  await waitFor(() => expect(stock.current.data?.items[0]?.quantityOnHand).toBe('10'));
  expect(onDone).not.toHaveBeenCalled();

  // The system sends it again by itself, and only the second answer arrives.
  const say = jest.fn();
  setToastAdapter({ add: say });
  act(() => form.current.change({ quantity: '5' }));
  const twice = repeatPosts();
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  twice.mockRestore();
  await waitFor(() =>
    expect(say).toHaveBeenCalledWith(
      expect.objectContaining({ title: expect.stringContaining('transferido dos veces') }),
    ),
  );
  await shift.end();
});
