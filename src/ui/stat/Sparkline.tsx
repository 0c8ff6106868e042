/*
 * Draws a series of two or more numbers as a filled line without axes, and shows a caption instead
 * when there are fewer.
 */
import { View } from 'react-native';
import { Text } from '../text/Text';
import { font } from '../tokens';
import { AreaLine } from './AreaLine';
import { lineGeometry } from './lineGeometry';

type SparklineProps = {
  data: readonly number[];
  color: string;
  height?: number;
  emptyLabel?: string;
  /** Names the drawing; without it screen readers pass it over. */
  label?: string;
};

/**
 * The units that `lineGeometry` lays out in: with 2 left free above and below, the highest value
 * lies at y = 36 - 2 - 32 = 2 and the lowest at 34.
 */
const BOX = { width: 100, height: 36, pad: 2 };

export function Sparkline({
  data,
  color,
  height = 44,
  emptyLabel = 'Sin datos suficientes para la tendencia.',
  label,
}: SparklineProps) {
  if (data.length < 2) {
    return (
      <Text variant="caption" tone="faint" style={{ fontSize: font.size.xs }}>
        {emptyLabel}
      </Text>
    );
  }
  return (
    <View
      accessible={Boolean(label)}
      role={label ? 'img' : undefined}
      aria-label={label}
      aria-hidden={!label}
      style={{ height }}
    >
      <AreaLine
        shape={lineGeometry(data, BOX.width, BOX.height, BOX.pad)}
        box={BOX}
        height={height}
        color={color}
        strokeWidth={1.6}
        opacity={0.4}
      />
    </View>
  );
}
