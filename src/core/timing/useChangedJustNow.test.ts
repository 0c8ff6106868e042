import { act, renderHook } from '@testing-library/react-native';
import { useChangedJustNow } from './useChangedJustNow';

it.each([50, 200, 400])(
  'a wait that is over after %i ms leaves another button there',
  (answerMs) => {
    jest.useFakeTimers();
    const { result, rerender } = renderHook(useChangedJustNow, { initialProps: false });
    const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
    expect(result.current).toBe(false);
    rerender(true);
    pass(answerMs);
    rerender(false);
    expect(result.current).toBe(true);
    pass(449);
    expect(result.current).toBe(true);
    pass(1);
    expect(result.current).toBe(false);
  },
);
