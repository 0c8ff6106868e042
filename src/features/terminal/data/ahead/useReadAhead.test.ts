/*
 * Shows that a branch somebody merely visits isn't asked for its dishes' options until they settle
 * or sell there. Both cases take the same path: the first branch is read at once, the second
 * isn't, and then one of the two triggers starts it. The settling minute doesn't pass: its timer
 * is caught and run by hand.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { productNamed } from '#tests/productNamed';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { changeBranch } from '@/core/session/changeBranch';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { productLine } from '@/domain/sales/cart/productLine';
import { appState } from '@/platform/appState';
import { allLateCode } from '@/platform/screenCode/lateCode';
import { useReadAhead } from './useReadAhead';

// Reading ahead holds still while the app isn't active.
jest.spyOn(appState, 'isActive').mockReturnValue(true);

const line = productLine(productNamed('Cazuela de vacuno'), { unitPrice: '9900.00' });

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

it.each(['once somebody has stayed there for a minute', 'as soon as somebody sells there'])(
  'reads the menu of another branch %s',
  async (reason) => {
    const shift = await startTestShift();
    const hasAsked = () => shift.takeCalls().some((call) => call.startsWith('GET products/'));
    // With the late code loaded, the hook needn't wait out its five seconds.
    for (const part of allLateCode) await part.fetch();
    const { unmount } = renderHook(useReadAhead, shift);
    await waitFor(() => expect(hasAsked()).toBe(true));
    const timeouts = jest.spyOn(globalThis, 'setTimeout');
    await act(() => changeBranch(BRANCHES.beach));
    const later = timeouts.mock.calls.filter(([, delay]) => delay === 60_000);
    timeouts.mockRestore();
    // Without this, zero fetches might only mean that none had begun yet.
    await pause(500);
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    shift.takeCalls();
    await pause(1000);
    expect(hasAsked()).toBe(false);
    if (reason.startsWith('once')) for (const [start] of later) start();
    else act(() => useActiveOrderStore.getState().addItem(line));
    await waitFor(() => expect(hasAsked()).toBe(true));
    unmount();
    // The cart's store outlives the hook, and a line left in it would count as selling in the next
    // case.
    act(() => useActiveOrderStore.getState().clearOrder());
    await shift.end();
  },
);
