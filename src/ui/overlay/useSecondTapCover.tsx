import { useLayoutEffect, useRef } from 'react';
import { type GestureResponderEvent, Pressable, type ViewProps } from 'react-native';
import { create } from 'zustand';
import {
  type FingerPlace,
  lookAtPressed,
  onPressedGone,
  stopFollowing,
} from '../motion/followPressed';
import { KEEPS_FOCUS } from './keepsFocus';

/** Slower taps are meant one by one, and people have seen by then what lies there now. */
const SETTLE_MS = 500;
/** Nobody taps on purpose what has been in sight for less. */
const REACTION_MS = 350;
/** On a busy device it takes this long at most until a touch becomes a press. */
const SLOW_PRESS_MS = 2000;
const REACH = 24;

type Covered = FingerPlace & { until: number };

/** A store, because its changes are drawn before the next tap is read, also where the browser is busy. */
const useCovered = create<{ covered: Covered | null }>(() => ({ covered: null }));

const isNear = (a: FingerPlace, b: FingerPlace) =>
  Math.abs(a.x - b.x) <= REACH && Math.abs(a.y - b.y) <= REACH;

const uncover = () => useCovered.setState({ covered: null });

const cover = ({ x, y }: FingerPlace) =>
  useCovered.setState({ covered: { x, y, until: performance.now() + SETTLE_MS } });

/**
 * The second of two quick taps isn't for what the first one brought under the finger: another page or
 * sheet, or whatever moved up within one. As long as it may come, that place takes no taps; everything
 * around it does, and so does what was there before.
 */
export function useSecondTapCover(front: string) {
  const lastTap = useRef<FingerPlace | null>(null);
  const covered = useCovered((state) => state.covered);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when something else comes to the front
  useLayoutEffect(() => {
    stopFollowing();
    if (lastTap.current) cover(lastTap.current);
    return uncover;
  }, [front]);
  useLayoutEffect(() => onPressedGone(cover), []);
  useLayoutEffect(() => {
    if (!covered) return;
    let timer: ReturnType<typeof setTimeout>;
    // Drawing may take longer than the second tap.
    const frame = requestAnimationFrame(() => {
      const left = Math.max(covered.until - performance.now(), REACTION_MS);
      timer = setTimeout(uncover, left);
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [covered]);
  const coverFor = (milliseconds: number) =>
    covered &&
    useCovered.setState({ covered: { ...covered, until: performance.now() + milliseconds } });
  return {
    /** For the view around all that can be tapped. It takes only what nobody has seen yet. */
    watchTaps: {
      onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
        const { pageX: x, pageY: y } = nativeEvent;
        const last = lastTap.current;
        const isForOther = lookAtPressed() && last !== null && isNear(last, { x, y });
        stopFollowing();
        lastTap.current = { x, y };
        // The cover comes too late for this touch.
        return isForOther;
      },
      // What a wheel moves away was left on purpose.
      ...({ onWheel: stopFollowing } as ViewProps),
    },
    cover: covered ? (
      <Pressable
        aria-hidden
        focusable={false}
        tabIndex={-1}
        // A search that the first tap has opened stays ready to be typed into.
        {...KEEPS_FOCUS}
        onPressIn={() => coverFor(SLOW_PRESS_MS)}
        // An impatient finger goes on tapping.
        onPress={() => coverFor(SETTLE_MS)}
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
