/*
 * Works out the room that a keyboard takes from the content, and scrolls the focused input clear
 * of it. All that is returned beside `covered` belongs on the same `ScrollView`, as each reveal
 * starts from the offset that `onScroll` has noted.
 */
import { type RefObject, useEffect, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';
import { revealFocusedInput } from '../keyboard/revealFocusedInput';
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight';

/**
 * Keeps the focused input `clearance` above the keyboard; does nothing without one.
 * `covered` is the room to leave below the content, 0 while no keyboard shows.
 */
export function useCoveredByKeyboard(
  scrollView: RefObject<ScrollView | null>,
  clearance: number | undefined,
) {
  // A ref, so that scrolling doesn't draw the screen anew.
  const offset = useRef(0);
  const keyboardHeight = useKeyboardHeight(clearance !== undefined);
  const covered = keyboardHeight > 0 ? keyboardHeight + (clearance ?? 0) : 0;

  useEffect(() => {
    if (covered === 0) return;
    // A frame later the new space below the content can be laid out, without which its end
    // couldn't scroll far enough.
    const frame = requestAnimationFrame(() =>
      revealFocusedInput({ scrollView: scrollView.current, offset: offset.current, covered }),
    );
    return () => cancelAnimationFrame(frame);
  }, [scrollView, covered]);

  return {
    covered,
    onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => {
      offset.current = event.nativeEvent.contentOffset.y;
    },
    scrollEventThrottle: 16,
    // Content that changes its size under an open keyboard can move the input, so it is revealed
    // again.
    onContentSizeChange: () => {
      if (covered === 0) return;
      revealFocusedInput({ scrollView: scrollView.current, offset: offset.current, covered });
    },
  };
}
