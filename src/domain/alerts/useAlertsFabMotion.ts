import { useEffect, useRef, useState } from 'react';
import {
  cancelAnimation,
  interpolateColor,
  ReduceMotion,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withSequence,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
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

/** Asks for attention each time that the store says so. */
export function useShake(isStill: boolean) {
  const pulseToken = usePulseToken();
  const [firstToken] = useState(pulseToken);
  const tilt = useSharedValue(0);

  useEffect(() => {
    if (isStill || pulseToken === firstToken) return;
    const swings = [1, -1, 1, -1, 1].map((side) => withTiming(side, { duration: 105 }));
    const toEdge = { duration: 55 };
    tilt.set(withSequence(withTiming(-1, toEdge), ...swings, withTiming(0, toEdge)));
    return () => cancelAnimation(tilt);
  }, [pulseToken, firstToken, isStill, tilt]);

  return useAnimatedStyle(() => ({ transform: [{ rotate: `${tilt.value * 11}deg` }] }));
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
        withSpring(1, { damping: 6, stiffness: 200, reduceMotion }),
      ),
    );
  }, [total, scale]);

  return useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));
}
