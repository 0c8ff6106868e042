import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { changeBranch } from '@/core/session/changeBranch';
import { appState } from '@/platform/appState';
import { allLateCode } from '@/platform/screenCode/lateCode';
import { useReadAhead } from './useReadAhead';

jest.spyOn(appState, 'isActive').mockReturnValue(true);

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

it('reads the menu of another branch once somebody has stayed there for a minute', async () => {
  const shift = await startTestShift();
  const hasAsked = () => shift.takeCalls().some((call) => call.startsWith('GET products/'));
  for (const part of allLateCode) await part.fetch();
  const { unmount } = renderHook(useReadAhead, shift);
  await waitFor(() => expect(hasAsked()).toBe(true));
  const timeouts = jest.spyOn(globalThis, 'setTimeout');
  await act(() => changeBranch(BRANCHES.beach));
  const later = timeouts.mock.calls.filter(([, delay]) => delay === 60_000);
  timeouts.mockRestore();
  await pause(500);
  shift.takeCalls();
  await pause(1000);
  expect(hasAsked()).toBe(false);
  for (const [start] of later) start();
  await waitFor(() => expect(hasAsked()).toBe(true));
  unmount();
  await shift.end();
});
