/*
 * Checks that a change counts as recent until 450 ms after its second frame, with frames slowed to
 * 100 ms on fake time.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useChangedJustNow } from './useChangedJustNow';

const FRAME_MS = 100;

// After 50 ms the first change still waits for its frames; after 400 its timer has run for 200.
// Either way, changing back starts the count anew.
it.each([50, 200, 400])(
  'a wait that is over after %i ms leaves another button there, and its time counts from when people see it',
  (answerMs) => {
    jest.useFakeTimers();
    jest
      .spyOn(globalThis, 'requestAnimationFrame')
      .mockImplementation((draw) => Number(setTimeout(() => draw(0), FRAME_MS)));
    const { result, rerender } = renderHook(useChangedJustNow, { initialProps: false });
    const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
    expect(result.current).toBe(false);
    rerender(true);
    pass(answerMs);
    rerender(false);
    expect(result.current).toBe(true);
    pass(2 * FRAME_MS + 449);
    expect(result.current).toBe(true);
    pass(1);
    expect(result.current).toBe(false);
  },
);
