import { useLayoutEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, View } from 'react-native';

/** From the start of one tap to that of the next; slower ones are meant one by one. */
const DOUBLE_TAP_MS = 400;
const REACH = 24;

/**
 * The second of two quick taps isn't for what the first one brought to the front. As long as it may
 * come, the place of the first takes no taps; everything around it does.
 */
export function useSecondTapCover(topId: string | undefined) {
  const lastTap = useRef({ x: 0, y: 0, at: Number.NEGATIVE_INFINITY });
  const [place, setPlace] = useState<{ x: number; y: number } | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when something else comes to the front
  useLayoutEffect(() => {
    const leftMs = lastTap.current.at + DOUBLE_TAP_MS - performance.now();
    if (leftMs <= 0) return;
    setPlace(lastTap.current);
    const timer = setTimeout(() => setPlace(null), leftMs);
    return () => {
      clearTimeout(timer);
      setPlace(null);
    };
  }, [topId]);
  return {
    /** For the view around all that can be tapped. It only watches. */
    watchTaps: {
      onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
        lastTap.current = { x: nativeEvent.pageX, y: nativeEvent.pageY, at: performance.now() };
        return false;
      },
    },
    cover: place ? (
      <View
        // Android would leave out a view that draws nothing.
        collapsable={false}
        style={{
          position: 'absolute',
          left: place.x - REACH,
          top: place.y - REACH,
          width: 2 * REACH,
          height: 2 * REACH,
        }}
      />
    ) : null,
  };
}
