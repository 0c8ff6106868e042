/*
 * Drives changeBranch against the shared query client and the user store, with query observers in
 * the place of mounted screens. Reads are answered by hand, so that one can be left open while the
 * branch changes. The cases cover rows of the old branch, catalogues kept for each branch, and a
 * change that has to wait for work under way.
 */
import { QueryObserver } from '@tanstack/react-query';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '../notices/addToast';
import { changeBranch, keepBranchFor, onChangeBranch } from './changeBranch';
import { useCurrentUserStore } from './currentUserStore';
import '@/core/device/writeBehindStorage';

const activeBranch = () => useCurrentUserStore.getState().activeBranchId;

const forgotten = jest.fn();
// Records which branch is active while the hook runs, not the one it is given. There is no way to
// unregister, so it stays for the later tests.
onChangeBranch(() => forgotten(activeBranch()));

it('leaves no rows of the old branch, not even from a list that was still loading', async () => {
  useCurrentUserStore.setState({ activeBranchId: 'old' });
  const answers: (() => void)[] = [];
  const orders = new QueryObserver(queryClient, {
    queryKey: ['pos-orders', 'list'],
    queryFn: () => {
      // The branch is read when the request starts, so a late answer still carries the name of the
      // branch it was asked for.
      const rows = [`order of ${activeBranch()}`];
      return new Promise<string[]>((resolve) => answers.push(() => resolve(rows)));
    },
  });
  const stop = orders.subscribe(() => {});
  // No observer uses this entry, so it should be removed and not fetched again.
  queryClient.setQueryData(['reservations', 'list'], ['party of old']);

  const changed = changeBranch('new');
  // With no work under way the hooks run before the first await, so the call is visible at once,
  // and the store still says 'old'.
  expect(forgotten.mock.calls).toEqual([['old']]);
  answers[0]?.();
  // Lets pending promises move on until the invalidation has started the second read.
  while (answers.length < 2) await Promise.resolve();
  answers[1]?.();
  await changed;
  expect(orders.getCurrentResult().data).toEqual(['order of new']);
  expect(queryClient.getQueryData(['reservations', 'list'])).toBeUndefined();

  // Changing to the active branch returns early: no new read and no hook call.
  await changeBranch('new');
  expect(answers).toHaveLength(2);
  expect(forgotten).toHaveBeenCalledTimes(1);
  stop();
  queryClient.clear();
});

it('sells in each branch only from its own catalogue, which is there at once for whoever comes back', async () => {
  useCurrentUserStore.setState({ activeBranchId: 'old' });
  const PRODUCTS = ['products', 'list', { isActive: true, all: true }];
  let answer = async () => ['coffee for 1800'];
  const terminal = new QueryObserver(queryClient, {
    queryKey: PRODUCTS,
    queryFn: () => answer(),
    retry: false,
  });
  const stop = terminal.subscribe(() => {});
  const onSale = () => terminal.getCurrentResult().data;
  await terminal.refetch();
  queryClient.setQueryData(['variants', 'list', 'coffee'], ['large for 2500']);
  queryClient.setQueryData(['payment-methods', 'branch', 'old'], ['cash']);

  // The line breaks while the terminal is reading its products again.
  let arrive = (_products: string[]) => {};
  answer = () => new Promise((resolve) => (arrive = resolve));
  void terminal.refetch();
  // The read under way already holds the open promise. Only reads started from here on fail.
  answer = () => Promise.reject(new Error('offline'));
  const changed = changeBranch('new');
  expect(queryClient.getQueryData(PRODUCTS)).toBeUndefined();
  // This answer comes after the read was cancelled, so 1900 must show up in neither branch.
  arrive(['coffee for 1900']);
  await changed;
  expect(onSale()).toBeUndefined();
  expect(queryClient.getQueryData(['variants', 'list', 'coffee'])).toBeUndefined();

  // The refetch still fails, so what is on sale can only be what was kept for the old branch:
  // 1800, the last price that was fully read.
  await changeBranch('old');
  expect(onSale()).toEqual(['coffee for 1800']);
  expect(queryClient.getQueryData(['variants', 'list', 'coffee'])).toEqual(['large for 2500']);
  expect(queryClient.getQueryData(['payment-methods', 'branch', 'old'])).toEqual(['cash']);

  answer = async () => ['coffee for 2000'];
  await changeBranch('new');
  expect(onSale()).toEqual(['coffee for 2000']);
  stop();
  queryClient.clear();
});

it('tells whoever has to wait for what is being saved that the branch changes afterwards', async () => {
  jest.useFakeTimers();
  const shown: string[] = [];
  setToastAdapter({
    add: ({ description = '' }) => String(shown.push(description)),
    dismiss: () => shown.pop(),
  });
  useCurrentUserStore.setState({ activeBranchId: 'old' });
  // The work takes 9000 ms. After 5000 the notice is up and the branch is still 'old'; after 10000
  // the work is done, the notice is gone and the branch has changed.
  void keepBranchFor(new Promise<void>((resolve) => setTimeout(resolve, 9000)));
  const changed = changeBranch('new');
  await jest.advanceTimersByTimeAsync(5000);
  expect(shown).toEqual(['Después se cambia de sucursal.']);
  expect(activeBranch()).toBe('old');
  await jest.advanceTimersByTimeAsync(5000);
  await changed;
  expect(shown).toEqual([]);
  expect(activeBranch()).toBe('new');
  jest.useRealTimers();
});
