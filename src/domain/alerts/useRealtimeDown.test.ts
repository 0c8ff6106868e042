/*
 * Drives the hook with a fake socket and fake time: a lost link is reported after a grace period
 * that 7 s do not exceed and 9 s do. The last part mounts it anew, to check what outlasts a single
 * mount.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { useRealtimeDown } from './useRealtimeDown';

/**
 * Jest lifts the mock factory above these lines and accepts outer variables in it if their names
 * begin with "mock".
 */
const mockHandlers = new Map<string, () => void>();
const mockSocket = {
  connected: false,
  on: (event: string, handler: () => void) => mockHandlers.set(event, handler),
  off: (event: string) => mockHandlers.delete(event),
};
jest.mock('@/domain/live/realtime/socket', () => ({ getSocket: () => mockSocket }));

function turn(event: 'connect' | 'disconnect', secondsLater: number) {
  act(() => {
    // Set before the handler runs, so that both tell the same.
    mockSocket.connected = event === 'connect';
    mockHandlers.get(event)?.();
    jest.advanceTimersByTime(secondsLater * 1000);
  });
}

it('reports a link that stays away, until it is back', () => {
  jest.useFakeTimers();
  const { result, unmount } = renderHook(useRealtimeDown);
  act(() => jest.advanceTimersByTime(60_000));
  // A link that has not been up yet is not reported, even after a minute.
  expect(result.current).toBe(false);
  turn('connect', 1);
  turn('disconnect', 7);
  expect(result.current).toBe(false);
  turn('connect', 60);
  expect(result.current).toBe(false);
  turn('disconnect', 9);
  expect(result.current).toBe(true);
  turn('connect', 0);
  expect(result.current).toBe(false);

  turn('disconnect', 9);
  unmount();
  // Unmounting during an outage must leave no handler behind.
  expect(mockHandlers.size).toBe(0);
  mockSocket.connected = true;
  const later = renderHook(useRealtimeDown);
  expect(later.result.current).toBe(false);

  // It goes away while no screen listens.
  later.unmount();
  mockSocket.connected = false;
  const back = renderHook(useRealtimeDown);
  act(() => jest.advanceTimersByTime(9000));
  // No disconnect event reached this mount. That the link had been up before is enough, unlike in
  // the first minute above.
  expect(back.result.current).toBe(true);
});
