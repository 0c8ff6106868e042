/*
 * Draws parts of a total as a ring, with the total in its hole and a legend of values and
 * percentages. donutSegments works out the arcs once, and ring and legend walk the same segments,
 * so colours and order agree. The ring is hidden from screen readers; the legend entries carry the
 * parts in words.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, G } from 'react-native-svg';
import { Text, tabularNums, useAppColor } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import { type ChartDatum, type DonutSegment, donutSegments } from './chartMath';

const SIZE = 132;
const CENTER = SIZE / 2;
/**
 * Measured to the middle of the stroke. The ring reaches 58 + 16 / 2 = 66, exactly half of SIZE,
 * so a larger radius or stroke alone would be cut off at the edge.
 */
const RADIUS = 58;
const STROKE = 16;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;
/**
 * One per cent of the circle, about 3.6 units, taken off each arc when there are several entries.
 * A part of 1% or less therefore has practically no arc left, but keeps its legend entry.
 */
const GAP = CIRCUMFERENCE / 100;

type DonutChartViewProps = {
  data: readonly ChartDatum[];
  valueFormatter: (value: number) => string;
  centerLabel?: string;
};

export function DonutChartView({
  data,
  valueFormatter,
  centerLabel = 'Total',
}: DonutChartViewProps) {
  const accent = useAppColor();
  // The circumference must be that of the circle drawn below, or the arcs wouldn't close the ring.
  // Values of 3 and 1 share about 364.4 units as 273.3 and 91.1; less the gap, the arcs are 269.7
  // and 87.5 long, and the second starts at 273.3.
  const { segments, total } = donutSegments(data, accent, CIRCUMFERENCE, GAP);
  // Each segment is a whole circle whose dash pattern shows only len units of it. The negative
  // dash offset moves that piece forward, past the arcs before it. A circle's stroke starts at
  // three o'clock, so the group is turned back by 90 degrees to begin at the top.
  return (
    <View style={styles.chart}>
      <View aria-hidden style={styles.ring}>
        <Svg width={SIZE} height={SIZE}>
          <Circle {...RING} stroke="#FFFFFF" strokeOpacity={0.05} />
          <G transform={`rotate(-90 ${CENTER} ${CENTER})`}>
            {segments.map(({ color, len, offset }, index) => (
              <Circle
                // biome-ignore lint/suspicious/noArrayIndexKey: two branches may have one name
                key={index}
                {...RING}
                stroke={color}
                strokeDasharray={[len, CIRCUMFERENCE - len]}
                strokeDashoffset={-offset}
              />
            ))}
          </G>
        </Svg>
        <View style={styles.hole}>
          <Text tone="muted" style={styles.caption}>
            {centerLabel}
          </Text>
          <FittingText minimumFontScale={0.5} style={[styles.total, tabularNums]}>
            {valueFormatter(total)}
          </FittingText>
        </View>
      </View>
      <View role="list" style={styles.legend}>
        {segments.map((segment, index) => (
          <LegendEntry
            // biome-ignore lint/suspicious/noArrayIndexKey: two branches may have one name
            key={index}
            segment={segment}
            value={valueFormatter(segment.value)}
          />
        ))}
      </View>
    </View>
  );
}

type LegendEntryProps = { segment: DonutSegment; value: string };

/**
 * The same pct is spoken and sets the width of the thin bar, so a part without a share has an
 * empty one.
 */
const LegendEntry = ({ segment: { label, color, pct }, value }: LegendEntryProps) => (
  <View accessible role="listitem" aria-label={`${label}: ${value}, ${pct}% del total`}>
    <View style={styles.entry}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text variant="caption" numberOfLines={1} style={styles.label}>
        {label}
      </Text>
      <Text variant="caption" style={[styles.value, tabularNums]}>
        {value}
      </Text>
    </View>
    <View style={styles.share}>
      <View style={[styles.part, { width: `${pct}%`, backgroundColor: withAlpha(color, 0.75) }]} />
    </View>
  </View>
);

/**
 * Shared by the faint track and the arcs, so that they lie exactly on each other. Without fill
 * 'none' SVG would fill the circles black.
 */
const RING = { cx: CENTER, cy: CENTER, r: RADIUS, strokeWidth: STROKE, fill: 'none' } as const;

const styles = StyleSheet.create({
  // Below the ring, where a legend beside it had no room.
  chart: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.lg,
  },
  ring: { width: SIZE, height: SIZE },
  hole: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  caption: { fontSize: font.size.xs },
  total: { maxWidth: 90, fontWeight: font.weight.bold },
  legend: { flexGrow: 1, flexShrink: 1, flexBasis: 170, gap: space.sm },
  entry: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  dot: { width: 8, height: 8, borderRadius: 4 },
  label: { flex: 1, fontSize: font.size.xs },
  value: { fontSize: font.size.xs, fontWeight: font.weight.bold },
  share: { height: 3, marginTop: 3, marginLeft: 16 },
  part: { height: 3, borderRadius: radius.pill },
});
