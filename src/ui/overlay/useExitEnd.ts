import { useEffect, useEffectEvent } from 'react';
import { useReducedMotion } from 'react-native-reanimated';

/**
 * Calls `onEnd` once the time of an exit is over. Not when its animation is: whatever moves the same thing
 * cancels that, and what nobody can close any more would stay on the screen.
 */
export function useExitEnd(isLeaving: boolean, exitMs: number, onEnd: () => void) {
  const isStill = useReducedMotion();
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    if (!isLeaving) return;
    const timer = setTimeout(() => end(), isStill ? 0 : exitMs);
    return () => clearTimeout(timer);
  }, [isLeaving, exitMs, isStill]);
}
