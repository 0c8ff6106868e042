/*
 * Drives the hook with a fake player and a fake app state, which write each step into one list
 * that the test reads and empties. A play stays pending until the test refuses it, so a late
 * refusal can be set against a newer play.
 */
import { renderHook } from '@testing-library/react-native';
import { useWaiterCallRing } from './useWaiterCallRing';

const mockSteps: string[] = [];
const mockRefusals: ((reason: Error) => void)[] = [];
jest.mock('@/platform/audio', () => ({
  audio: {
    createPlayer: () => ({
      play() {
        mockSteps.push('play');
        return new Promise((_resolve, reject) => mockRefusals.push(reject));
      },
      stop: () => mockSteps.push('stop'),
      release: () => mockSteps.push('release'),
    }),
  },
}));

const mockAppState = { isActive: true, listener: (_isActive: boolean) => {} };
jest.mock('@/platform/appState', () => ({
  appState: {
    isActive: () => mockAppState.isActive,
    subscribe(listener: typeof mockAppState.listener) {
      mockAppState.listener = listener;
      return () => {};
    },
  },
}));

function moveApp(isActive: boolean) {
  mockAppState.isActive = isActive;
  mockAppState.listener(isActive);
}

/**
 * The pause lets the hook's catch handler run before the test goes on.
 */
const refuse = async (play: number) => {
  mockRefusals[play]?.(new Error('NotAllowedError'));
  await Promise.resolve();
};

const takeSteps = () => mockSteps.splice(0).join(' ');

it('rings once until it is stopped, and only in front', async () => {
  const { result, unmount } = renderHook(useWaiterCallRing);
  const { start, stop } = result.current;
  start();
  start();
  expect(takeSteps()).toBe('play');

  stop();
  start();
  // The first play was refused, which says nothing about the second.
  await refuse(0);
  // Ignored, since the second play still counts as current: the refusal of play 0 must not clear
  // it.
  start();
  expect(takeSteps()).toBe('stop play');
  await refuse(1);
  // Play 1 was the current one, so its refusal makes room for a new attempt without a stop.
  start();
  expect(takeSteps()).toBe('play');

  moveApp(false);
  start();
  // Coming back doesn't ring by itself, and the start made out of sight was dropped, so the one
  // step is the stop on leaving.
  moveApp(true);
  expect(takeSteps()).toBe('stop');
  unmount();
  expect(takeSteps()).toBe('stop release');
});
