/*
 * Runs the home's main hook against a demo server and checks what it does when answers are late,
 * fail or belong to another branch. Each test gets its own shift, whose state can be edited
 * directly and whose switches change how a path answers. Most tests open the home, wait for a
 * first state, disturb something and look again. The last one checks the daily goal kept on the
 * device.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { changeBranch } from '@/core/session/changeBranch';
import { keyValueStore } from '@/platform/keyValueStore';
import { useHomeDashboard } from './useHomeDashboard';
import { useSalesGoal } from './useSalesGoal';

/**
 * Started anew before each test and ended after it, so edited orders, branches and switches do not
 * leak into the next.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const openHome = () => renderHook(() => useHomeDashboard(), { wrapper: shift.wrapper }).result;

test('orders that were accepted leave the home', async () => {
  const home = openHome();
  await waitFor(() => expect(home.current.pendingOnline).toHaveLength(2));
  expect(home.current.attentionOrder).toContain('online-pending');
  expect(home.current.isNewTenant).toBe(false);
  // Changes the server's state behind the hook's back; only the refetch below lets the home find
  // out.
  for (const order of shift.demo.state.onlineOrders.values()) order.status = 'PAID';
  await act(async () => void (await home.current.refetch()));
  // With a count of 0 the list is no longer asked for, so its old answer must be ignored rather
  // than shown.
  expect(home.current.pendingOnline).toEqual([]);
  expect(home.current.attentionOrder).not.toContain('online-pending');
});

test('orders of the branch before never wait in the next one', async () => {
  placeOnlineOrder(shift.demo, { branchId: BRANCHES.beach, items: [{ product: 'Barros Luco' }] });
  const home = openHome();
  await waitFor(() => expect(home.current.pendingOnline).toHaveLength(2));
  // The list of the next branch gets no answer, so only the summary can tell of its one order. The
  // two orders of the first branch must not fill the gap.
  shift.demo.switches.add({ path: 'online-orders', lose: 'silence', times: 9 });
  act(() => void changeBranch(BRANCHES.beach));
  await waitFor(() => expect(home.current.data?.onlinePending?.count).toBe(1));
  expect(home.current.pendingOnline).toEqual([]);
});

test('an outage is tried again without taking away what leads to selling', async () => {
  // The first answer has to fail, since the hook treats a retry without data differently from a
  // first wait.
  shift.demo.switches.add({ path: 'home/summary', answer: { status: 422 } });
  const home = openHome();
  expect(home.current.isPending).toBe(true);
  await waitFor(() => expect(home.current.isError).toBe(true));
  shift.demo.switches.add({ path: 'home/summary', lose: 'silence' });
  act(() => void home.current.refetch());
  await waitFor(() => expect(home.current.isFetching).toBe(true));
  // The query itself is pending again during the retry. The hook reports an error instead, so
  // placeholders do not replace the page.
  expect(home.current).toMatchObject({ isPending: false, isError: true });
});

test.each(['branches/*', 'auth/me/workspaces'])(
  'the day waits until its place is known, but not for long: %s',
  async (path) => {
    const { center, beach } = BRANCHES;
    shift.demo.state.branches.delete(beach);
    // Without opening hours, and with fewer than two branches known, the branch's row may turn out
    // to be missing. That is the case in which the day has to wait.
    Object.assign(shift.demo.state.branches.get(center) ?? {}, { openingHoursJson: null });
    shift.demo.switches.add({ path, lose: 'silence' });
    const home = openHome();
    await waitFor(() => expect(home.current.data).toBeDefined());
    // The summary is already there, so it is the unknown row that holds the day back.
    expect(home.current.isPending).toBe(true);
    await waitFor(() => expect(home.current.isPending).toBe(false), { timeout: 4000 });
  },
);

// Both reads fail on the first visit and hang on the second. Having been fetched once, even in
// vain, they no longer count as a first wait, so the second visit is ready on its first render.
// Both visits share the shift's wrapper.
test('who comes back during an outage finds the day at once, though nobody has read its branch', async () => {
  const { switches, state } = shift.demo;
  state.branches.delete(BRANCHES.beach);
  const paths = ['branches/*', 'auth/me/workspaces'];
  for (const path of paths) switches.add({ path, answer: { status: 422 } });
  const first = renderHook(() => useHomeDashboard(), { wrapper: shift.wrapper });
  await waitFor(() => expect(first.result.current.isPending).toBe(false));
  // Makes sure the branch was never read, or a stored answer would explain the quick return.
  expect(first.result.current.branch.name).toBeNull();
  first.unmount();

  for (const path of paths) switches.add({ path, lose: 'silence' });
  expect(openHome().current.isPending).toBe(false);
});

// An open set-up is enough to count as a new business, even though there are products.
test('a branch without an address is led back to its set-up, though it has a menu', async () => {
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  Object.assign(branch ?? {}, { address: undefined, setupCompletedAt: null });
  const home = openHome();
  await waitFor(() => expect(home.current.isNewTenant).toBe(true));
  expect(home.current.onboardingSteps[0]).toMatchObject({
    href: `/onboarding/branch-setup?branchId=${BRANCHES.center}`,
    done: false,
  });
});

test('every branch has its goal on this device, in whole pesos', async () => {
  await keyValueStore.setItem('salesGoal:north', '400000');
  // Text that is no number reads as no goal, but the reading still ends with ready.
  await keyValueStore.setItem('salesGoal:south', 'mucho');
  const { result, rerender } = renderHook((branchId: string) => useSalesGoal(branchId), {
    initialProps: 'north',
  });
  await waitFor(() => expect(result.current.goal).toBe(400_000));
  rerender('south');
  await waitFor(() => expect(result.current).toMatchObject({ goal: null, ready: true }));
  // 2345.5 is rounded to 2346. The new goal shows at once, while the store is given time to
  // follow.
  act(() => result.current.setGoal(2345.5));
  expect(result.current.goal).toBe(2346);
  await waitFor(async () => expect(await keyValueStore.getItem('salesGoal:south')).toBe('2346'));
  // A goal of 0 removes the entry instead of storing "0", and the other branch's goal stays
  // untouched.
  act(() => result.current.setGoal(0));
  await waitFor(async () => expect(await keyValueStore.getItem('salesGoal:south')).toBeNull());
  expect(await keyValueStore.getItem('salesGoal:north')).toBe('400000');
});
