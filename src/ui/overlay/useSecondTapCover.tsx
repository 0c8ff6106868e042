import { useLayoutEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, Pressable } from 'react-native';

/** From the start of one tap to that of the next; slower ones are meant one by one. */
const DOUBLE_TAP_MS = 450;
/** Nobody taps on purpose what has been in sight for less. */
const REACTION_MS = 350;
/** On a busy device it takes this long at most until a touch becomes a press. */
const SLOW_PRESS_MS = 2000;
const REACH = 24;

type Place = { x: number; y: number };

/**
 * The second of two quick taps isn't for what the first one brought to the front, be it a sheet or a page. As long as it may
 * come, the place of the first takes no taps; everything around it does.
 */
export function useSecondTapCover(front: string) {
  const lastTap = useRef<(Place & { at: number }) | null>(null);
  const [covered, setCovered] = useState<(Place & { until: number }) | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when something else comes to the front
  useLayoutEffect(() => {
    if (!lastTap.current) return;
    const { at, ...place } = lastTap.current;
    setCovered({ ...place, until: at + DOUBLE_TAP_MS });
    return () => setCovered(null);
  }, [front]);
  useLayoutEffect(() => {
    if (!covered) return;
    let timer: ReturnType<typeof setTimeout>;
    // Drawing may take longer than the second tap.
    const frame = requestAnimationFrame(() => {
      const left = Math.max(covered.until - performance.now(), REACTION_MS);
      timer = setTimeout(() => setCovered(null), left);
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [covered]);
  const coverFor = (milliseconds: number) =>
    setCovered((now) => now && { ...now, until: performance.now() + milliseconds });
  return {
    /** For the view around all that can be tapped. It only watches. */
    watchTaps: {
      onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
        lastTap.current = { x: nativeEvent.pageX, y: nativeEvent.pageY, at: performance.now() };
        return false;
      },
    },
    cover: covered ? (
      <Pressable
        aria-hidden
        focusable={false}
        tabIndex={-1}
        onPressIn={() => coverFor(SLOW_PRESS_MS)}
        // An impatient finger goes on tapping.
        onPress={() => coverFor(DOUBLE_TAP_MS)}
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
