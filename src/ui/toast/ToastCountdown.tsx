/*
 * Draws the time left as a ring that empties at an even pace. `useCountdown` turns the notice's
 * times into a delay and a duration; a shared value runs from the share that is left to 0, and the
 * length of the drawn arc follows it without a render. A delay below zero is time already spent,
 * so a ring mounted late starts partly empty.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedProps,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { Circle, Svg } from 'react-native-svg';
import { withAlpha } from '../tokens';
import { type Countdown, useCountdown } from './useCountdown';

export type ToastCountdownProps = Countdown & {
  color: string;
  size: number;
  stroke?: number;
};

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

/** A ring over its parent that empties as the time runs out. */
export function ToastCountdown({ color, size, stroke = 2, ...time }: ToastCountdownProps) {
  const { delay, duration } = useCountdown(time);
  // A stroke lies half on each side of its line, so the line moves in by half of it. Size 34 and
  // stroke 2 give a radius of 16.
  const radius = (size - stroke) / 2;
  const circumference = 2 * Math.PI * radius;
  /** 1 full, 0 empty. */
  const progress = useSharedValue(Math.min(1, Math.max(0, 1 + delay / duration)));
  useEffect(() => {
    // With a duration of 6000 and a delay of -1500 the ring starts at 0.75 and has 4500 ms to run.
    // With a delay of 1500 it stays full that long, then takes all 6000.
    const countdown = {
      duration: Math.max(0, duration + Math.min(0, delay)),
      easing: Easing.linear,
      // It tells the time that is left, also where nothing else moves.
      reduceMotion: ReduceMotion.Never,
    };
    progress.set(withDelay(Math.max(0, delay), withTiming(0, countdown), ReduceMotion.Never));
  }, [progress, delay, duration]);
  // The dash is as long as the whole circle. Shifted by nothing it shows all of it, by a quarter
  // at 0.75 it shows three quarters.
  const remaining = useAnimatedProps(() => ({
    strokeDashoffset: circumference * (1 - Math.min(1, Math.max(0, progress.value))),
  }));
  const ring = { cx: size / 2, cy: size / 2, r: radius, strokeWidth: stroke, fill: 'none' };
  return (
    <Svg width={size} height={size} style={styles.ring}>
      <Circle {...ring} stroke={withAlpha(color, 0.16)} />
      <AnimatedCircle
        {...ring}
        stroke={color}
        strokeLinecap="round"
        strokeDasharray={circumference}
        animatedProps={remaining}
      />
    </Svg>
  );
}

/**
 * A circle's stroke starts at its right side; the turn brings the start to the top.
 */
const styles = StyleSheet.create({
  ring: {
    position: 'absolute',
    top: 0,
    left: 0,
    transform: [{ rotate: '-90deg' }],
    pointerEvents: 'none',
  },
});
