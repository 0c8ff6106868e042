/*
 * Renders the dot hooks as a shell would and checks which tiles, items and menu button are marked
 * after each step. Tests steer it from outside: the path through a mocked usePathname, the counts
 * through the query cache, the drawer through shellStore and the time through Date.now. Seen
 * counts build up from step to step, so the order of the steps matters.
 */
import '@/core/device/writeBehindStorage';
import { notifyManager, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import { usePathname } from 'expo-router';
import type { PropsWithChildren } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { homeSummaryQuery } from '@/domain/reports/homeSummaryQuery';
import { shellStore } from '../shellStore';
import { SEEN_EXPIRY_MS } from './seenSignals';
import { useAppDots, useMenuDot, useSignalDotsSync, useSubappDots } from './signalDots';

jest.mock('expo-router', () => ({ usePathname: jest.fn() }));

const BRANCH = 'centro';
// Query notifications run at once rather than on a later timer, so a new count reaches the hooks
// within its own act.
notifyManager.setScheduler((notify) => notify());

const clock = Date.now;
let laterBy = 0;
jest.spyOn(Date, 'now').mockImplementation(() => clock() + laterBy);

const Cache = ({ children }: PropsWithChildren) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

/** The shell as it stands on a screen; answers where it shows dots. */
async function openShell() {
  jest.mocked(usePathname).mockReturnValue('/catalog');
  const shell = renderHook(
    () => {
      // The sync writes what the dot hooks below it read, so both have to be mounted.
      useSignalDotsSync();
      const dots = { ...useAppDots(), ...useSubappDots() };
      return [...Object.keys(dots), ...(useMenuDot() ? ['menu'] : [])];
    },
    { wrapper: Cache },
  );
  // Lets hydration finish, since no dot shows before it.
  await act(async () => undefined);
  const dots = () => shell.result.current;
  return {
    dots,
    // The mocked path can't notify anybody, so the shell has to be drawn again to read it.
    goTo(path: string) {
      jest.mocked(usePathname).mockReturnValue(path);
      shell.rerender(undefined);
      return dots();
    },
    async count(count: number, lowStockCount = 0) {
      const summary = { onlinePending: { count }, alerts: { lowStockCount } };
      await act(async () => {
        queryClient.setQueryData(homeSummaryQuery(BRANCH).queryKey, summary);
      });
      return dots();
    },
  };
}

// The store starts with the drawer open, which would acknowledge the menu's signals straight away.
beforeEach(() => {
  useCurrentUserStore.setState({ activeBranchId: BRANCH });
  shellStore.getState().setDrawerOpen(false);
});

afterAll(() => queryClient.clear());

// Opening the drawer settles only the menu. On /orders the 5 is seen as it arrives, so back on
// /catalog neither 2 nor 4 is news, but 6 is. A day later that dot has expired, 7 is taken as
// seen, and 8 marks the tile again.
test('new online orders show until somebody looks, and only more than were seen show again', async () => {
  const shell = await openShell();
  expect(await shell.count(3)).toEqual(['rurezo', '/online/orders', 'menu']);
  act(() => shellStore.getState().setDrawerOpen(true));
  expect(shell.dots()).toEqual(['rurezo', '/online/orders']);
  expect(shell.goTo('/orders')).toEqual([]);
  expect(await shell.count(5)).toEqual([]);

  shell.goTo('/catalog');
  expect(await shell.count(2)).toEqual([]);
  expect(await shell.count(4)).toEqual([]);
  expect(await shell.count(6)).toContain('rurezo');

  laterBy = SEEN_EXPIRY_MS;
  expect(shell.goTo('/reports')).toEqual([]);
  expect(await shell.count(7)).toEqual([]);
  expect(await shell.count(8)).toContain('rurezo');
});

// /inventory/receive lies under the app's base and so settles the tile alone. /inventory/stock/7
// lies under the item's own screen, which settles the item and the menu too.
test('being in the stock app settles its tile, but only the stock screen settles the item', async () => {
  const shell = await openShell();
  expect(await shell.count(0, 2)).toEqual(['inventario', '/inventory/stock', 'menu']);
  expect(shell.goTo('/inventory/receive')).toEqual(['/inventory/stock', 'menu']);
  expect(shell.goTo('/inventory/stock/7')).toEqual([]);
});
