/*
 * Checks how many plays fill a window, and when the chime plays, stops and lets go of its player.
 * The replaced player logs each call with the fake second at which it came, so one list proves
 * both order and timing.
 */
import { renderHook } from '@testing-library/react-native';
import { audio } from '@/platform/audio';
import { chimeRepeats } from './chimeTiming';
import { useOrderChime } from './useOrderChime';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use only outer variables whose
 * names begin with "mock".
 */
const mockSteps: string[] = [];
const mockLog = (step: string) => mockSteps.push(`${step} ${Date.now() / 1000}`);
jest.mock('@/platform/audio', () => ({
  audio: {
    createPlayer: jest.fn(() => ({
      // As a browser does before the first touch.
      play: async () => {
        mockLog('play');
        // Each play fails, so the test also proves that a rejected play doesn't end the repeats.
        throw new Error('NotAllowedError');
      },
      stop: () => mockLog('stop'),
      release: () => mockLog('release'),
    })),
  },
}));

beforeEach(() => {
  mockSteps.length = 0;
  jest.useFakeTimers({ now: 0 });
});

// The defaults give 21000 / 3000 = 7 plays. A cycle of 0 would divide by zero and an empty window
// would give none, so both fall back to 1.
it.each([
  [undefined, undefined, 7],
  [3000, 3000, 1],
  [21_000, 0, 1],
  [0, 3000, 1],
])('fills a window of %s ms with a cycle of %s ms', (windowMs, cycleMs, expected) => {
  expect(chimeRepeats(windowMs, cycleMs)).toBe(expected);
});

it('rings for twenty seconds, anew for each start, until it is stopped', () => {
  const { result, unmount } = renderHook(useOrderChime);
  result.current.start();
  jest.advanceTimersByTime(4000);
  result.current.start();
  jest.advanceTimersByTime(26_000);
  result.current.start();
  jest.advanceTimersByTime(1000);
  result.current.stop();
  jest.advanceTimersByTime(9000);
  unmount();
  // The start at 4 drops the play due at 6 and begins seven new ones, from 4 to 22. The start at
  // 30 plays once, and the stop at 31 cancels the play due at 33. Unmounting at 40 stops once more
  // before the release.
  const plays = [0, 3, 4, 7, 10, 13, 16, 19, 22, 30].map((second) => `play ${second}`);
  expect(mockSteps).toEqual([...plays, 'stop 31', 'stop 40', 'release 40']);
});

it('does nothing on a device without sound', () => {
  jest.mocked(audio.createPlayer).mockReturnValueOnce(null);
  const { result, unmount } = renderHook(useOrderChime);
  result.current.start();
  result.current.stop();
  unmount();
  expect(mockSteps).toEqual([]);
});
