/*
 * Paints a soft ellipse of light behind a screen, without catching touches.
 */
import { useId } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Defs, Ellipse, RadialGradient, Stop } from 'react-native-svg';

type BottomGlowProps = { color?: string; opacity?: number };

/** A light that rises from the bottom edge of its parent. */
export function BottomGlow({ color = '#10B981', opacity = 0.16 }: BottomGlowProps) {
  // Gradients are found by id, and on the web ids are shared by the whole page.
  const id = useId();
  // The ellipse is centred on the bottom edge, so its lower half is cut off. It fades out at 0.7
  // of its radius: 0.7 * 35% = 24.5% of the height.
  return (
    <Svg width="100%" height="100%" style={styles.layer} aria-hidden>
      <Defs>
        <RadialGradient id={id} cx="50%" cy="50%" rx="50%" ry="50%" fx="50%" fy="50%">
          <Stop offset="0" stopColor={color} stopOpacity={opacity} />
          <Stop offset="0.7" stopColor={color} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Ellipse cx="50%" cy="100%" rx="50%" ry="35%" fill={`url(#${id})`} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', inset: 0, pointerEvents: 'none' },
});
