import { useEffect } from 'react';
import {
  useSharedValue,
  type WithSpringConfig,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLayerPresence } from './Layer';

type Motion = { enter: WithSpringConfig; exitMs: number };

/** Runs from 0 to 1 as a layer comes up, and back before it goes. */
export function usePresenceProgress({ enter, exitMs }: Motion) {
  const { isShown, remove } = useLayerPresence();
  const progress = useSharedValue(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the motion is a constant
  useEffect(() => {
    if (isShown) {
      progress.set(withSpring(1, enter));
      return;
    }
    progress.set(
      withTiming(0, { duration: exitMs }, (isOver) => {
        if (isOver) scheduleOnRN(remove);
      }),
    );
  }, [isShown]);
  return progress;
}
