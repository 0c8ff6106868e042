/*
 * Checks that branch settings take effect both when they are saved here and when they change
 * elsewhere. Saving goes through the settings hook; changes from elsewhere are written straight
 * into the demo server's state and noticed by a mounted useFollowBranch once the queries are read
 * again. The tests then look at the session store, the requests sent and the toasts, which are
 * collected anew for each test.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { branchKeys, taxRateKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useVariantAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import { taxModeOfBranch } from '@/domain/sales/cart/cartTotals';
import { useOwnTender } from '@/domain/sales/payments/tender/useTender';
import { useOpeningCountStatus } from '@/domain/stock/opening-counts/openingCountQueries';
import { useBranchSettingsPatch } from './useBranchSettingsPatch';
import { useFollowBranch } from './useFollowBranch';

// Faults that the user is told of are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
const toasts: AddToastOptions[] = [];

beforeEach(async () => {
  // The push returns the new length, so the toasts get the ids "1", "2" and so on.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  toasts.length = 0;
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Mounts the settings hook and waits until the settings are there, so that tests start from a
 * known state.
 */
const open = async () => {
  const { result } = renderHook(useBranchSettingsPatch, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.settings).toBeDefined());
  return result;
};

/**
 * Read from the session store, which the till computes with, and not from the settings query. The
 * two can differ until the token is renewed.
 */
const taxMode = () => taxModeOfBranch(useCurrentUserStore.getState());

it('a new tax mode is in force at the till as soon as it is saved', async () => {
  const screen = await open();
  expect(taxMode()).toBe('INCLUSIVE');
  await act(async () => {
    expect(await screen.current.save({ taxMode: 'EXCLUSIVE' })).toBe(true);
  });
  // Expected without waiting: save resolves only after the token renewal, so the new mode must be
  // there already. The settings on the screen may follow later.
  expect(taxMode()).toBe('EXCLUSIVE');
  await waitFor(() => expect(screen.current.settings?.taxMode).toBe('EXCLUSIVE'));
  expect(toasts.map(({ title }) => title)).toEqual(['Ajustes guardados']);
});

it('a tax mode that was set elsewhere is taken over, also when the line fails at first', async () => {
  renderHook(useFollowBranch, { wrapper: shift.wrapper });
  Object.assign(shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    taxMode: 'EXCLUSIVE',
  });
  // Makes a renewal fail, so the mode has to stay as it was although the changed settings have
  // been read.
  shift.demo.switches.add({ method: 'POST', path: 'auth/refresh', answer: { status: 503 } });
  const readAgain = () => act(() => queryClient.refetchQueries({ queryKey: branchKeys.all }));
  await waitFor(() => expect(shift.takeCalls()).toContain('POST auth/refresh'));
  expect(taxMode()).toBe('INCLUSIVE');
  // Each round reads the branch again, which gives the follower another occasion to renew the
  // session.
  await waitFor(async () => {
    await readAgain();
    expect(taxMode()).toBe('EXCLUSIVE');
  });
});

it('what hangs on a setting that was changed elsewhere is read again', async () => {
  const { result } = renderHook(
    () => {
      // The readers of sessions, availability and opening counts are mounted beside the follower,
      // so that there is somebody to read again for.
      useFollowBranch();
      useActiveSession(BRANCHES.center);
      useVariantAvailability();
      useOpeningCountStatus(BRANCHES.center);
      return useOwnTender({ occasion: 'cart' });
    },
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(result.current.tipsEnabled).toBe(true));
  act(() => result.current.setTip(500, true));
  expect([result.current.tip, result.current.tipProblem]).toEqual([500, null]);
  const settings = shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {};
  // Each pair names a setting and the request that has to follow when it changes.
  for (const [change, path] of [
    [{ allowMultipleOpenSessions: true }, 'pos-sessions/active'],
    [{ cashCloseMode: 'BLIND' }, 'pos-sessions/active'],
    [{ inventoryBlockOnInsufficient: false }, 'product-recipes/availability'],
    [{ requireOpeningCountForSession: true }, 'pos/opening-count'],
  ] as const) {
    // Requests still running from the round before could satisfy this one, above all as two rounds
    // expect the same path. So it waits for quiet and empties the log first.
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    shift.takeCalls();
    Object.assign(settings, change);
    await act(() => queryClient.refetchQueries({ queryKey: branchKeys.all }));
    await waitFor(() => expect(shift.takeCalls()).toContain(`GET ${path}`));
  }
  // The custom tip of 500 was valid when it was entered. The new rules forbid such amounts, so it
  // must now be reported as a problem.
  Object.assign(settings, { tipsAllowCustom: false, tipsAreMandatory: true });
  await act(() => queryClient.refetchQueries({ queryKey: branchKeys.all }));
  await waitFor(() => expect(result.current.tipProblem).toMatch('Elegí una de las opciones'));
  expect(result.current.tipMandatory).toBe(true);
  // No field is left that would take it back.
  settings.tipsEnabled = false;
  // With tips off, the amount falls back to 0 and nothing is mandatory any more, although
  // tipsAreMandatory is still true in the settings.
  await act(() => queryClient.refetchQueries({ queryKey: branchKeys.all }));
  await waitFor(() => expect(result.current.tip).toBe(0));
  expect(result.current.tipMandatory).toBe(false);
});

it('a tax rate that was changed elsewhere is taken over', async () => {
  const rate = [...shift.demo.state.taxRates.values()].find(({ isDefault }) => isDefault);
  // The server keeps the percentage as text, while the session is expected to hold the number
  // 10.5.
  Object.assign(rate ?? {}, { percentage: '10.5' });
  renderHook(useFollowBranch, { wrapper: shift.wrapper });
  const isTakenOver = (percentage: number) =>
    waitFor(() => expect(useCurrentUserStore.getState().taxRate).toBe(percentage));
  await isTakenOver(10.5);
  // Without a default rate, products are sold without IVA.
  Object.assign(rate ?? {}, { isActive: false });
  await act(() => queryClient.refetchQueries({ queryKey: taxRateKeys.all }));
  await isTakenOver(0);
});

it('a session that keeps another rate than the list is renewed for it once', async () => {
  // The list says 12 while the demo's sessions keep their own rate, so renewing can't settle the
  // difference. Without a limit, every reading would renew again.
  const rate = { id: '1', name: 'IVA', percentage: '12', isDefault: true, isActive: true };
  const body = { items: [rate], meta: { total: 1, page: 1, limit: 100, totalPages: 1 } };
  shift.demo.switches.add({ path: 'tax-rates', times: 9, answer: { status: 200, body } });
  renderHook(useFollowBranch, { wrapper: shift.wrapper });
  // Counts over the whole log of received requests, which is why the number from before is
  // subtracted by comparison.
  const renewals = () =>
    shift.demo.switches.received.filter(({ path }) => path === 'auth/refresh').length;
  const before = renewals();
  await waitFor(() => expect(renewals()).toBe(before + 1));
  // Three more readings bring the same difference, and the count has to stay at one above the
  // start.
  for (let reading = 0; reading < 3; reading++) {
    await act(() => queryClient.refetchQueries({ queryKey: taxRateKeys.all }));
  }
  expect(renewals()).toBe(before + 1);
});

it('people in a deleted branch hear of it, and of its return', async () => {
  renderHook(useFollowBranch, { wrapper: shift.wrapper });
  // The settings must have been read once before the deletion, so that there is a former state to
  // compare with.
  await waitFor(() =>
    expect(queryClient.getQueryData(branchKeys.settings(BRANCHES.center))).toBeDefined(),
  );
  const readAgain = () => act(() => queryClient.refetchQueries({ queryKey: branchKeys.all }));
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  const deletion = new Date().toISOString();
  // The same deletion is read twice and the return twice, counting the reading after the loop.
  // Four readings must give two toasts, one for each change.
  for (const deletedAt of [deletion, deletion, null]) {
    Object.assign(branch ?? {}, { deletedAt });
    await readAgain();
  }
  await readAgain();
  expect(toasts.map(({ title }) => title)).toEqual([
    'Eliminaron esta sucursal',
    'Restauraron la sucursal',
  ]);
});

it('a refused change says so until the next attempt, and other settings leave the session alone', async () => {
  const screen = await open();
  shift.takeCalls();
  // The first save has to use up both failures, since the second one is expected to get through.
  shift.demo.switches.add({
    method: 'PATCH',
    path: 'branches/*/settings',
    times: 2,
    answer: { status: 500 },
  });
  await act(async () => {
    expect(await screen.current.save({ kdsEnabled: false })).toBe(false);
  });
  expect(screen.current.failure?.title).toBe('Error en el servidor');
  // The refused value must not linger on the screen.
  expect(screen.current.settings?.kdsEnabled).toBe(true);
  await act(() => screen.current.save({ kdsEnabled: false }));
  expect(screen.current.failure).toBeNull();
  await waitFor(() => expect(screen.current.settings?.kdsEnabled).toBe(false));
  // The log was emptied before the first save, so this covers both attempts: only a new tax mode
  // calls for a renewal.
  expect(shift.takeCalls()).not.toContain('POST auth/refresh');
});

it('without an active branch nothing is sent', async () => {
  const screen = await open();
  act(() => useCurrentUserStore.getState().setActiveBranch(null));
  // Empties the log after the branch is left, so that what follows shows the save alone. It
  // answers false instead of throwing.
  shift.takeCalls();
  expect(await screen.current.save({ kdsEnabled: false })).toBe(false);
  expect(shift.takeCalls()).toEqual([]);
});
