import { useId } from 'react';
import { View } from 'react-native';
import Svg, { Defs, LinearGradient, Polygon, Polyline, Stop } from 'react-native-svg';
import { Text } from '../text/Text';
import { font } from '../tokens';
import { lineGeometry } from './lineGeometry';

type SparklineProps = {
  data: readonly number[];
  color: string;
  height?: number;
  emptyLabel?: string;
  /** Names the drawing; without it screen readers pass it over. */
  label?: string;
};

const BOX = { width: 100, height: 36, pad: 2 };

export function Sparkline({
  data,
  color,
  height = 44,
  emptyLabel = 'Sin datos suficientes para la tendencia.',
  label,
}: SparklineProps) {
  const fade = useId();
  if (data.length < 2) {
    return (
      <Text variant="caption" tone="faint" style={{ fontSize: font.size.xs }}>
        {emptyLabel}
      </Text>
    );
  }
  const { line, area } = lineGeometry(data, BOX.width, BOX.height, BOX.pad);
  return (
    <View
      accessible={Boolean(label)}
      role={label ? 'img' : undefined}
      aria-label={label}
      aria-hidden={!label}
      style={{ height }}
    >
      <Svg
        width="100%"
        height={height}
        viewBox={`0 0 ${BOX.width} ${BOX.height}`}
        preserveAspectRatio="none"
      >
        <Defs>
          <LinearGradient id={fade} x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={color} stopOpacity={0.4} />
            <Stop offset="1" stopColor={color} stopOpacity={0} />
          </LinearGradient>
        </Defs>
        <Polygon points={area} fill={`url(#${fade})`} />
        <Polyline
          points={line}
          fill="none"
          stroke={color}
          strokeWidth={1.6}
          strokeLinecap="round"
          strokeLinejoin="round"
          vectorEffect="non-scaling-stroke"
        />
      </Svg>
    </View>
  );
}
