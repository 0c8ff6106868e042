import { useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** What is left of the header by then is no use any more. */
const REMAINDER = 24;

/** Whether a list's header has scrolled out of sight. */
export function useHeaderSight() {
  const height = useRef(0);
  const [isOutOfSight, setOutOfSight] = useState(false);
  return {
    isOutOfSight,
    onLayout({ nativeEvent }: LayoutChangeEvent) {
      height.current = nativeEvent.layout.height;
    },
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      setOutOfSight(nativeEvent.contentOffset.y > Math.max(0, height.current - REMAINDER));
    },
  };
}
