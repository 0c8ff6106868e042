/*
 * Runs the permission polling on fake timers with a replaced `get`, and watches the grants in the
 * user store. `answer` decides what a request brings: grants, a failure, or a promise held open
 * until the test calls `respond`, so that the store can change in between. The query client is
 * shared, so a cached answer survives unmounting within a test and is cleared after it.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { apiClient } from '@/core/api/apiClient';
import type { PendingResponse } from '@/core/api/httpClient';
import { queryClient } from '@/core/cache/queryClient';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from './currentUserStore';
import type { User } from './types';
import { MY_PERMISSIONS_KEY, useSyncMyPermissions } from './useSyncMyPermissions';
import '@/core/device/writeBehindStorage';

const everywhere = { scope: 'TENANT_ONLY' };
const ana = { id: 'ana', tenantId: 't1' } as User;

let granted: GrantMap = {};
let answer: () => Promise<unknown> = async () => ({ permissions: granted });
const get = jest
  .spyOn(apiClient, 'get')
  .mockImplementation(() => ({ json: () => answer() }) as PendingResponse);

const grants = () => useCurrentUserStore.getState().permissions;

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

/**
 * Inside `act`, so that the hook has rendered with the new state before a test looks.
 */
const pass = (milliseconds: number) =>
  act(() => jest.advanceTimersByTimeAsync(milliseconds)) as Promise<void>;

async function startSync() {
  const { unmount } = renderHook(useSyncMyPermissions, { wrapper });
  await pass(0);
  return unmount;
}

beforeEach(async () => {
  jest.useFakeTimers();
  await pass(0);
  get.mockClear();
  answer = async () => ({ permissions: granted });
  granted = { POS_REFUND: everywhere };
  useCurrentUserStore.setState({ user: ana, permissions: {}, activeBranchId: 'b1', taxRate: 19 });
});

afterEach(() => queryClient.clear());

it('follows the server every minute and on demand, changing nothing but the grants', async () => {
  const stop = await startSync();
  expect(useCurrentUserStore.getState()).toMatchObject({
    user: ana,
    permissions: { POS_REFUND: everywhere },
    activeBranchId: 'b1',
    taxRate: 19,
  });

  const seen = grants();
  // Equal grants in a new object. The store has to keep the old object, or every screen that reads
  // it would render again.
  granted = { ...granted };
  await pass(60_000);
  // One request on mounting and one after 60 seconds.
  expect(get).toHaveBeenCalledTimes(2);
  expect(grants()).toBe(seen);

  granted = {};
  void queryClient.invalidateQueries({ queryKey: MY_PERMISSIONS_KEY });
  await pass(0);
  expect(grants()).toEqual({});
  stop();
});

it('does not bring back grants older than what a token refresh told', async () => {
  const stop = await startSync();
  const fresher = { POS_VOID_ORDER: everywhere };
  act(() => useCurrentUserStore.getState().setUser({ ...ana }, fresher));
  stop();
  // The cache still holds the older POS_REFUND answer when the hook mounts again. With the request
  // failing, nothing may carry it into the store.
  answer = () => Promise.reject(new Error('offline'));
  const stopAgain = await startSync();
  expect(grants()).toEqual(fresher);

  let respond = (_answer: unknown) => {};
  answer = () => new Promise((resolve) => (respond = resolve));
  await pass(60_000);
  // Replaces the grants that the open request noted at its start, so its answer counts as outdated
  // and is dropped.
  act(() => useCurrentUserStore.getState().setUser(ana, { POS_CASH_IN: everywhere }));
  respond({ permissions: fresher });
  await pass(0);
  expect(grants()).toEqual({ POS_CASH_IN: everywhere });
  stopAgain();
});

it('gives nobody the grants of the user before', async () => {
  let respond = (_answer: unknown) => {};
  answer = () => new Promise((resolve) => (respond = resolve));
  const stop = await startSync();
  // Two checks stop the answer meant for ana: the grants were replaced while the request was open,
  // and `takeGrants` compares the user's id.
  act(() => useCurrentUserStore.getState().setUser({ ...ana, id: 'luis' }, {}));
  respond({ permissions: granted });
  await pass(0);
  expect(grants()).toEqual({});
  stop();
});

it('asks nothing while nobody is signed in', async () => {
  useCurrentUserStore.setState({ user: null });
  const stop = await startSync();
  // A whole interval, so this covers the repeated request as well as the first.
  await pass(60_000);
  expect(get).not.toHaveBeenCalled();
  stop();
});
