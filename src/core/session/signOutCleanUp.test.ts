/*
 * Fills the user store, the query cache and the dock preferences, clears the user twice and checks
 * that the registered clean-up empties them and calls the given steps in order both times.
 */
import { queryClient } from '@/core/cache/queryClient';
import { setDockOrder, useDockPrefsStore } from '@/core/navigation/dockPrefs';
import { useCurrentUserStore } from './currentUserStore';
import { registerSignOutCleanUp } from './signOutCleanUp';
import type { User } from './types';
import '@/core/device/writeBehindStorage';

it('leaves the next user nothing of the business, however often it runs', () => {
  const steps: string[] = [];
  registerSignOutCleanUp({
    disconnectSocket: () => steps.push('socket'),
    dismissQuestions: () => steps.push('questions'),
    forgetActiveTill: () => steps.push('till'),
    resetShellState: () => steps.push('shell'),
  });
  useCurrentUserStore.getState().setUser({ id: 'ana' } as User, {});
  queryClient.setQueryData(['reports', 'daily'], { sales: '1500.00' });
  setDockOrder('pos', ['orders']);

  useCurrentUserStore.getState().clearUser();
  // Finds no user any more and still runs every step, so each has to cope with having nothing left
  // to clear.
  useCurrentUserStore.getState().clearUser();
  expect(useCurrentUserStore.getState().user).toBeNull();
  expect(queryClient.getQueryCache().getAll()).toEqual([]);
  expect(useDockPrefsStore.getState().byApp).toEqual({});
  const once = ['socket', 'questions', 'till', 'shell'];
  expect(steps).toEqual([...once, ...once]);
});
