/*
 * Draws a single bar that pulses, or stands still for people who ask for less motion.
 */
import type { DimensionValue } from 'react-native';
import Animated, {
  type CSSAnimationProperties,
  css,
  useReducedMotion,
} from 'react-native-reanimated';

type SkeletonProps = { width?: DimensionValue; height?: number; radius?: number };

/**
 * Every second run goes backwards, so a full pulse takes 1.7 seconds and has no jump at its end.
 */
const PULSE: CSSAnimationProperties = {
  animationName: css.keyframes({ from: { opacity: 0.5 }, to: { opacity: 1 } }),
  animationDuration: 850,
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
};

/** One bar in the place of something that is still loading. */
export function Skeleton({ width = '100%', height = 16, radius = 8 }: SkeletonProps) {
  // A fixed opacity within the pulse's range takes the place of the animation.
  const isStill = useReducedMotion();
  return (
    <Animated.View
      style={[
        { width, height, borderRadius: radius, backgroundColor: '#262A31', pointerEvents: 'none' },
        isStill ? { opacity: 0.7 } : PULSE,
      ]}
    />
  );
}
