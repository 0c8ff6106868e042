import { useLayoutEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, View } from 'react-native';

/** From the start of one tap to that of the next; slower ones are meant one by one. */
const DOUBLE_TAP_MS = 400;
/** Nobody taps something on purpose before this. On a busy device the second tap waits for the drawing. */
const REACTION_MS = 250;
const REACH = 24;

type Place = { x: number; y: number };

/**
 * The second of two quick taps isn't for what the first one brought to the front. As long as it may
 * come, the place of the first takes no taps; everything around it does.
 */
export function useSecondTapCover(topId: string | undefined) {
  const lastTap = useRef<(Place & { at: number }) | null>(null);
  const [covered, setCovered] = useState<(Place & { until: number }) | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when something else comes to the front
  useLayoutEffect(() => {
    if (!lastTap.current) return;
    const { at, ...place } = lastTap.current;
    setCovered({ ...place, until: Math.max(at + DOUBLE_TAP_MS, performance.now() + REACTION_MS) });
    return () => setCovered(null);
  }, [topId]);
  useLayoutEffect(() => {
    if (!covered) return;
    const timer = setTimeout(() => setCovered(null), covered.until - performance.now());
    return () => clearTimeout(timer);
  }, [covered]);
  return {
    /** For the view around all that can be tapped. It only watches. */
    watchTaps: {
      onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
        lastTap.current = { x: nativeEvent.pageX, y: nativeEvent.pageY, at: performance.now() };
        return false;
      },
    },
    cover: covered ? (
      <View
        // Android would leave out a view that draws nothing.
        collapsable={false}
        // An impatient finger goes on tapping.
        onStartShouldSetResponder={() => {
          setCovered({ ...covered, until: performance.now() + DOUBLE_TAP_MS });
          return true;
        }}
        style={{
          position: 'absolute',
          left: covered.x - REACH,
          top: covered.y - REACH,
          width: 2 * REACH,
          height: 2 * REACH,
        }}
      />
    ) : null,
  };
}
