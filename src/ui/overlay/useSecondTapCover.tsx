import { useLayoutEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, View } from 'react-native';

/** From the start of one tap to that of the next; slower ones are meant one by one. */
const DOUBLE_TAP_MS = 400;
const REACH = 24;

type Tap = { x: number; y: number; at: number };

const leftMs = ({ at }: Tap) => at + DOUBLE_TAP_MS - performance.now();

/**
 * The second of two quick taps isn't for what the first one brought to the front. As long as it may
 * come, the place of the first takes no taps; everything around it does.
 */
export function useSecondTapCover(topId: string | undefined) {
  const lastTap = useRef<Tap>({ x: 0, y: 0, at: Number.NEGATIVE_INFINITY });
  const [covered, setCovered] = useState<Tap | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when something else comes to the front
  useLayoutEffect(() => {
    if (leftMs(lastTap.current) <= 0) return;
    setCovered(lastTap.current);
    return () => setCovered(null);
  }, [topId]);
  useLayoutEffect(() => {
    if (!covered) return;
    const timer = setTimeout(() => setCovered(null), leftMs(covered));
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
          setCovered({ ...covered, at: performance.now() });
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
