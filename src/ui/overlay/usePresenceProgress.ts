/*
 * Turns a layer's presence into a number its content can animate with, and has the layer removed
 * when its exit time is over.
 */
import { useEffect } from 'react';
import { useSharedValue, withSpring, withTiming } from 'react-native-reanimated';
import { SPRINGS, type SpringName } from '../motion/springs';
import { useLayerPresence } from './Layer';
import { useExitEnd } from './useExitEnd';

type Motion = { enter: SpringName; exitMs: number };

/** Runs from 0 to 1 as a layer comes up, and back before it goes. */
export function usePresenceProgress({ enter, exitMs }: Motion) {
  const { isShown, remove } = useLayerPresence();
  const progress = useSharedValue(0);
  // Opening again during the exit clears this timer, so the layer stays and springs back up.
  useExitEnd(!isShown, exitMs, remove);
  useEffect(() => {
    progress.set(isShown ? withSpring(1, SPRINGS[enter]) : withTiming(0, { duration: exitMs }));
  }, [isShown, enter, exitMs, progress]);
  return progress;
}
