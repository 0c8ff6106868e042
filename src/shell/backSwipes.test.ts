/*
 * Feeds the phone's and the tablet's swipe handlers the same drag, and checks that going back
 * depends on how the drag ended.
 */
import { renderHook } from '@testing-library/react-native';
import { useDrawerGesture } from './phone/useDrawerGesture';
import { useEdgeBackGesture } from './tablet/useEdgeBackGesture';

/**
 * The phone's drawer is closed, 390 wide, and has somewhere to go back to.
 */
const WAYS = {
  phone: (onBack: () => void) =>
    useDrawerGesture(false, () => undefined, 390, true, onBack).panGesture,
  tablet: useEdgeBackGesture,
};

it.each([
  ['phone', 'lifted', 1],
  ['phone', 'taken over by the system', 0],
  ['tablet', 'lifted', 1],
  ['tablet', 'taken over by the system', 0],
] as const)('on a %s, a swipe that is %s goes back %d time(s)', (device, end, times) => {
  jest.useFakeTimers();
  const onBack = jest.fn();
  const { result } = renderHook(() => WAYS[device](onBack));
  // The handlers are called directly: a drag from 10 to 210, whose last argument tells whether it
  // succeeded.
  const { onBegin, onEnd } = result.current.handlers;
  onBegin?.({ x: 10, absoluteX: 10 } as never);
  onEnd?.({ absoluteX: 210, velocityX: 900 } as never, end === 'lifted');
  jest.runAllTimers();
  expect(onBack).toHaveBeenCalledTimes(times);
});
