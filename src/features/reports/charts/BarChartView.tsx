/*
 * Draws ranked values as horizontal bars, with rank, label and value above each. barRows works out
 * lengths and colours, falling back to the accent or else the app's colour for entries without
 * one, and Bar draws a single row. The bars grow one after another, unless the user prefers
 * reduced motion.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import Animated, { css, useReducedMotion } from 'react-native-reanimated';
import { Text, tabularNums, useAppColor } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { type BarRow, barRows, type ChartDatum } from './chartMath';

type BarChartViewProps = {
  data: readonly ChartDatum[];
  valueFormatter: (value: number) => string;
  accent?: string;
};

export function BarChartView({ data, valueFormatter, accent }: BarChartViewProps) {
  const appColor = useAppColor();
  return (
    <View role="list" style={styles.rows}>
      {barRows(data, accent ?? appColor).map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two products may have one name
        <Bar key={index} row={row} index={index} value={valueFormatter(row.value)} />
      ))}
    </View>
  );
}

type BarProps = { row: BarRow; index: number; value: string };

/**
 * The rank is the index plus one, so the data has to come sorted. The row is one element for
 * screen readers, which get rank, label and value in a single phrase.
 */
function Bar({ row: { label, color, pct, leader }, index, value }: BarProps) {
  // With reduced motion the animation styles are left out altogether, and the bar has its full
  // length at once.
  const isStill = useReducedMotion();
  // Opacity at the left and right end of the gradient. The leader ends at full colour, the others
  // at 0.68.
  const [from, to] = leader ? [0.5, 1] : [0.28, 0.68];
  return (
    <View accessible role="listitem" aria-label={`${index + 1}. ${label}: ${value}`}>
      <View style={styles.texts}>
        <Text tone="faint" style={[styles.rank, tabularNums]}>
          {index + 1}
        </Text>
        <Text variant="caption" numberOfLines={1} style={styles.label}>
          {label}
        </Text>
        <Text variant="caption" style={[styles.value, tabularNums]}>
          {value}
        </Text>
      </View>
      <View style={styles.track}>
        <View style={[styles.length, { width: `${pct}%` }]}>
          <Animated.View
            style={[styles.bar, !isStill && { ...GROWTH, animationDelay: index * CASCADE_MS }]}
          >
            <LinearGradient
              colors={[withAlpha(color, from), withAlpha(color, to)]}
              start={{ x: 0, y: 0 }}
              end={{ x: 1, y: 0 }}
              style={styles.fill}
            />
          </Animated.View>
        </View>
      </View>
    </View>
  );
}

/**
 * Milliseconds between the starts of two neighbouring bars: the third one, with index 2, waits 90.
 */
const CASCADE_MS = 45;

/**
 * The width grows to 100% of a wrapper that already has the row's pct, so the same keyframes serve
 * every length. 'backwards' applies the 0% during the delay; without it a waiting bar would show
 * in full, then collapse and grow.
 */
const GROWTH = {
  animationName: css.keyframes({ from: { width: '0%' }, to: { width: '100%' } }),
  animationDuration: 520,
  animationFillMode: 'backwards',
  animationTimingFunction: 'ease-out',
} as const;

const styles = StyleSheet.create({
  rows: { gap: space.md },
  texts: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  rank: { width: 20, textAlign: 'right', fontSize: font.size.xs },
  label: { flex: 1, fontWeight: font.weight.medium },
  value: { fontWeight: font.weight.bold },
  track: {
    height: 9,
    marginTop: 6,
    marginLeft: 28,
    borderRadius: radius.pill,
    overflow: 'hidden',
    backgroundColor: colors.surfaceAlt,
  },
  length: { height: '100%' },
  bar: { height: '100%', borderRadius: radius.pill, overflow: 'hidden' },
  fill: { flex: 1 },
});
