import { QueryObserver } from '@tanstack/react-query';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '../notices/addToast';
import { changeBranch, keepBranchFor, onChangeBranch } from './changeBranch';
import { useCurrentUserStore } from './currentUserStore';
import '@/core/device/writeBehindStorage';

const activeBranch = () => useCurrentUserStore.getState().activeBranchId;

const forgotten = jest.fn();
onChangeBranch(() => forgotten(activeBranch()));

it('leaves no rows of the old branch, not even from a list that was still loading', async () => {
  useCurrentUserStore.setState({ activeBranchId: 'old' });
  const answers: (() => void)[] = [];
  const orders = new QueryObserver(queryClient, {
    queryKey: ['pos-orders', 'list'],
    queryFn: () => {
      const rows = [`order of ${activeBranch()}`];
      return new Promise<string[]>((resolve) => answers.push(() => resolve(rows)));
    },
  });
  const stop = orders.subscribe(() => {});
  queryClient.setQueryData(['reservations', 'list'], ['party of old']);
  queryClient.setQueryData(['products', 'list'], ['coffee']);

  const changed = changeBranch('new');
  expect(forgotten.mock.calls).toEqual([['old']]);
  answers[0]?.();
  while (answers.length < 2) await Promise.resolve();
  answers[1]?.();
  await changed;
  expect(orders.getCurrentResult().data).toEqual(['order of new']);
  expect(queryClient.getQueryData(['reservations', 'list'])).toBeUndefined();
  expect(queryClient.getQueryData(['products', 'list'])).toEqual(['coffee']);

  await changeBranch('new');
  expect(answers).toHaveLength(2);
  expect(forgotten).toHaveBeenCalledTimes(1);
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
