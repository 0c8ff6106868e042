import { useState } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  useWindowDimensions,
} from 'react-native';

/**
 * The part of a scrolled content that is worth drawing: what is in sight, and a window's height before
 * and after it. It moves on in steps, so that scrolling seldom draws anything anew.
 */
export function useSight() {
  const { height } = useWindowDimensions();
  const [step, setStep] = useState(0);
  const top = step * height;
  return {
    isNear: (start: number, end: number) => end > top - height && start < top + 3 * height,
    scrolling: {
      scrollEventThrottle: 100,
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        setStep(Math.floor(nativeEvent.contentOffset.y / height));
      },
    },
  };
}
