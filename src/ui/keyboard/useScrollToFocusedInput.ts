import { type RefObject, useEffect, useRef } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  useWindowDimensions,
} from 'react-native';
import { revealFocusedInput } from './revealFocusedInput';

const SETTLE_MS = 160;
const CLEARANCE = 16;

/** Hand the result to the scroll view: it keeps the input being typed into above the keyboard. */
export function useScrollToFocusedInput(
  scrollView: RefObject<ScrollView | null>,
  keyboardHeight: number,
) {
  const offset = useRef(0);
  const windowHeight = useWindowDimensions().height;
  // biome-ignore lint/correctness/useExhaustiveDependencies: turning the device checks the input again
  useEffect(() => {
    if (keyboardHeight <= 0) return;
    const timer = setTimeout(() => {
      revealFocusedInput({
        scrollView: scrollView.current,
        offset: offset.current,
        covered: keyboardHeight + CLEARANCE,
      });
    }, SETTLE_MS);
    return () => clearTimeout(timer);
  }, [scrollView, keyboardHeight, windowHeight]);
  return {
    onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => {
      offset.current = event.nativeEvent.contentOffset.y;
    },
    scrollEventThrottle: 16,
  };
}
