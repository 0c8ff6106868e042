/*
 * Draws a series of numbers as a line with a faint fill beneath it, stretched to the full width
 * available.
 */
import { View } from 'react-native';
import Svg, { Polygon, Polyline } from 'react-native-svg';
import { sparklinePoints } from './sparklinePoints';

const HEIGHT = 38;

/** How the day went, without a scale. It takes two values to draw a line. */
export function HeroSparkline({ data, color }: { data: readonly number[]; color: string }) {
  if (data.length < 2) return null;
  const line = sparklinePoints(data);
  // The fill is the line closed through the two bottom corners of the 100 by 34 box. That box is
  // stretched unevenly, so the stroke is kept from scaling with it.
  return (
    <View aria-hidden style={{ height: HEIGHT }}>
      <Svg width="100%" height={HEIGHT} viewBox="0 0 100 34" preserveAspectRatio="none">
        <Polygon points={`0,34 ${line} 100,34`} fill={color} fillOpacity={0.14} />
        <Polyline
          points={line}
          fill="none"
          stroke={color}
          strokeWidth={2}
          strokeLinejoin="round"
          strokeLinecap="round"
          vectorEffect="non-scaling-stroke"
        />
      </Svg>
    </View>
  );
}
