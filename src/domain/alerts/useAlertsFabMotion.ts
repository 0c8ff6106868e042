import { useEffect, useRef, useState } from 'react';
import {
  css,
  interpolateColor,
  ReduceMotion,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { SPRINGS } from '@/ui/motion/springs';
import { colors } from '@/ui/tokens';
import { usePulseToken } from './alertsUiStore';
import { ALERT_TONES, type AlertTone } from './terminalAlerts';

const SEVERITIES = ALERT_TONES.map((_tone, severity) => severity);
const FILLS = ALERT_TONES.map((tone) => colors[tone]);

/** The colour of the worst alert, blended over when that changes. */
export function useToneFill(tone: AlertTone, isStill: boolean) {
  const rank = ALERT_TONES.indexOf(tone);
  const severity = useDerivedValue(() => withTiming(rank, { duration: isStill ? 0 : 260 }));
  return useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(severity.value, SEVERITIES, FILLS),
  }));
}

const tilted = (degrees: number) => ({ transform: [{ rotate: `${degrees}deg` }] });

const shakeFrom = (edge: number) =>
  ({
    animationName: css.keyframes({
      '0%': tilted(0),
      '9%': tilted(edge),
      '25%': tilted(-edge),
      '42%': tilted(edge),
      '58%': tilted(-edge),
      '75%': tilted(edge),
      '91%': tilted(-edge),
      '100%': tilted(0),
    }),
    animationDuration: 635,
    animationTimingFunction: 'ease-in-out',
  }) as const;

/** The other one makes a view move again, while a new view would lose the press of a finger that is on it. */
const SHAKES = [shakeFrom(-11), shakeFrom(11)];

/** Asks for attention each time that the store says so: all day while something waits, so that no script moves it. */
export function useShake(isStill: boolean) {
  const turn = usePulseToken();
  const [first] = useState(turn);
  return isStill || turn === first ? null : SHAKES[turn % 2];
}

/** Also for those who asked for less motion: it lasts a moment and says that something came. */
export function useBadgePop(total: number) {
  const lastTotal = useRef(total);
  const scale = useSharedValue(1);

  useEffect(() => {
    const hasRisen = total > lastTotal.current;
    lastTotal.current = total;
    if (!hasRisen) return;
    const reduceMotion = ReduceMotion.Never;
    scale.set(
      withSequence(
        reduceMotion,
        withTiming(1.35, { duration: 120, reduceMotion }),
        withSpring(1, { ...SPRINGS.badge, reduceMotion }),
      ),
    );
  }, [total, scale]);

  return useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));
}
