/*
 * Draws a trend as an area line with a dot at its last value and a footer with the first and last
 * label and the range. lineGeometry maps the values into a small box of its own units, AreaLine
 * draws that shape, and the dot is converted to the same height by hand.
 */
import { StyleSheet, View } from 'react-native';
import { lineGeometry, Text, tabularNums, useAppColor } from '@/ui';
import { AreaLine } from '@/ui/stat/AreaLine';
import { colors, font, space } from '@/ui/tokens';
import type { ChartDatum } from './chartMath';

/**
 * Units of the drawing, not of the screen: its height of 44 is shown as 76.
 */
const BOX = { width: 100, height: 44, pad: 3 };
const HEIGHT = 76;
const DOT_RADIUS = 5;

type LineChartViewProps = {
  /** From left to right. */
  data: readonly Pick<ChartDatum, 'label' | 'value'>[];
  valueFormatter: (value: number) => string;
};

export function LineChartView({ data, valueFormatter }: LineChartViewProps) {
  const color = useAppColor();
  const [first] = data;
  const last = data.at(-1);
  // A single point makes no trend. The check comes after the hook, so that hooks run alike on
  // every render, and before the geometry, which then has at least two values.
  if (data.length < 2) {
    return (
      <Text variant="caption" tone="faint">
        Sin datos suficientes para la tendencia.
      </Text>
    );
  }
  const shape = lineGeometry(
    data.map(({ value }) => value),
    BOX.width,
    BOX.height,
    BOX.pad,
  );
  // Formatted together, so the spoken label and the footer give the same minimum and maximum.
  const [from, to, min, max] = [first?.value ?? 0, last?.value ?? 0, shape.min, shape.max].map(
    valueFormatter,
  );
  // The dot's top is scaled from box to screen and moved up by its radius: y = 22 gives 22 / 44 *
  // 76 - 5 = 33, which puts its centre at 38.
  return (
    <View
      accessible
      role="img"
      aria-label={`Tendencia de ${data.length} períodos, de ${from} a ${to}. Mínimo ${min}, máximo ${max}.`}
      style={styles.chart}
    >
      <View>
        <AreaLine
          shape={shape}
          box={BOX}
          height={HEIGHT}
          color={color}
          strokeWidth={1.8}
          opacity={0.32}
        />
        <View
          style={[
            styles.dot,
            { top: (shape.last.y / BOX.height) * HEIGHT - DOT_RADIUS, backgroundColor: color },
          ]}
        />
      </View>
      <View style={styles.footer}>
        <Text tone="faint" style={styles.small}>
          {first?.label}
        </Text>
        <Text tone="muted" style={[styles.small, styles.range, tabularNums]}>
          {`mín ${min} · máx ${max}`}
        </Text>
        <Text tone="faint" style={styles.small}>
          {last?.label}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { gap: space.sm },
  dot: {
    position: 'absolute',
    right: -DOT_RADIUS,
    width: 2 * DOT_RADIUS,
    height: 2 * DOT_RADIUS,
    borderRadius: DOT_RADIUS,
    // A ring around it, not inside.
    outlineWidth: 2,
    outlineStyle: 'solid',
    outlineColor: colors.bg,
  },
  footer: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  small: { fontSize: font.size.xs },
  range: { flex: 1, textAlign: 'center' },
});
