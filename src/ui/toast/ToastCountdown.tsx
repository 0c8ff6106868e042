import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedProps } from 'react-native-reanimated';
import { Circle, Svg } from 'react-native-svg';
import { withAlpha } from '../tokens';

type ToastCountdownProps = {
  /** 1 full, 0 empty. */
  progress: SharedValue<number>;
  color: string;
  size: number;
  stroke?: number;
};

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

/** A ring over its parent that empties as the time runs out. */
export function ToastCountdown({ progress, color, size, stroke = 2 }: ToastCountdownProps) {
  const radius = (size - stroke) / 2;
  const circumference = 2 * Math.PI * radius;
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

const styles = StyleSheet.create({
  ring: {
    position: 'absolute',
    top: 0,
    left: 0,
    transform: [{ rotate: '-90deg' }],
    pointerEvents: 'none',
  },
});
