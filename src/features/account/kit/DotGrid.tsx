/*
 * Paints a dotted background by repeating one tile, then covers it with a gradient in the screen's
 * own colour.
 */
import { useId } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Circle, Defs, LinearGradient, Pattern, Rect, Stop } from 'react-native-svg';
import { authColors } from '@/ui/tokens';

type DotGridProps = { dotColor?: string; tileSize?: number; dotRadius?: number };

/** Fills its parent with dots that fade out towards the top. */
export function DotGrid({
  dotColor = authColors.accent,
  tileSize = 28,
  dotRadius = 1,
}: DotGridProps) {
  // Pattern and gradient share this id, each with its own suffix.
  const id = useId();
  // One dot in the middle of each tile: with 28 it sits at 14, and dots are 28 apart.
  const center = tileSize / 2;
  // The order matters: the fade must lie over the dots. It hides them fully down to 42% of the
  // height, lets 15% through at 68% and all at the bottom edge.
  return (
    <Svg width="100%" height="100%" style={styles.layer} aria-hidden>
      <Defs>
        <Pattern id={`${id}dots`} width={tileSize} height={tileSize} patternUnits="userSpaceOnUse">
          <Circle cx={center} cy={center} r={dotRadius} fill={dotColor} />
        </Pattern>
        <LinearGradient id={`${id}fade`} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0.42" stopColor={authColors.bg} stopOpacity={1} />
          <Stop offset="0.68" stopColor={authColors.bg} stopOpacity={0.85} />
          <Stop offset="1" stopColor={authColors.bg} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Rect width="100%" height="100%" fill={`url(#${id}dots)`} opacity={0.22} />
      <Rect width="100%" height="100%" fill={`url(#${id}fade)`} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', inset: 0, pointerEvents: 'none' },
});
