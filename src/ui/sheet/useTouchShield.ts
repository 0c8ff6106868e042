import { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

/** This close to its rest, a panel has under a finger what will lie there. */
const NEARLY_UP = 12;

/**
 * Android decides at the touch what it is for. A panel that rises takes it itself, so nothing is chosen that
 * only passes under the finger. Apart from what moves the panel, this doesn't wait for a busy app.
 */
export const useTouchShield = (
  isRising: SharedValue<boolean>,
  offset: SharedValue<number>,
  restY: number,
) =>
  useAnimatedStyle(() => ({
    pointerEvents: isRising.value && offset.value > restY + NEARLY_UP ? 'box-only' : 'auto',
  }));
