/*
 * Draws the main card of the home screen: the day's sales total, its change against yesterday and
 * last week, the goal, a sparkline and two small figures. The amounts and changes come with the
 * sales; here they are just formatted. The card can be a button and still hold the goal's own
 * buttons, because its press target is a separate layer below the content.
 */
import { LinearGradient } from 'expo-linear-gradient';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Minus from 'lucide-react-native/icons/minus';
import Receipt from 'lucide-react-native/icons/receipt';
import TrendingDown from 'lucide-react-native/icons/trending-down';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import Wallet from 'lucide-react-native/icons/wallet';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { SalesToday } from '@/domain/reports/homeSummaryQuery';
import { Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { DailyGoal } from './DailyGoal';
import { HeroSparkline } from './HeroSparkline';
import { MiniStat } from './MiniStat';

type SalesCardProps = {
  sales: SalesToday;
  /**
   * Without it the card has neither the press target nor the chevron.
   */
  onPress?: () => void;
  goal: number | null;
  /**
   * Without it the goal isn't shown at all, even where one is set.
   */
  onSetGoal?: () => void;
};

/** What the day has brought in so far. */
export function SalesCard({ sales, onPress, goal, onSetGoal }: SalesCardProps) {
  // Formatted once for both the visible figure and the spoken name of the button, so the two
  // agree.
  const total = formatCLP(sales.total);
  // The press target has to come first among the children, as later siblings are drawn over it.
  // DailyGoal stays outside the two blocks of figures, which take no touches; inside them its
  // buttons would be dead. A missing sparkline becomes an empty list, for which HeroSparkline
  // draws nothing.
  return (
    <LinearGradient
      colors={[withAlpha(colors.accent, 0.22), withAlpha(colors.accent, 0.05)]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.card}
    >
      {onPress ? (
        // Under the content: the goal has buttons of its own.
        <Pressable
          role="button"
          aria-label={`Ventas de hoy ${total}. Ver reportes`}
          onPress={onPress}
          style={({ pressed }) => [styles.target, pressed && styles.pressed]}
        />
      ) : null}
      <View style={styles.figures}>
        <View style={styles.line}>
          <Text variant="caption" tone="muted" style={styles.caption}>
            Ventas de hoy
          </Text>
          {onPress ? <ChevronRight size={18} color={colors.textMuted} /> : null}
        </View>
        <View style={styles.line}>
          <FittingText variant="title" style={[styles.total, tabularNums]}>
            {total}
          </FittingText>
          <SinceYesterday sales={sales} />
        </View>
        {sales.deltaVsLastWeekPct ? (
          <Text variant="caption" tone="faint">
            {`${withDecimalComma(sales.deltaVsLastWeekPct)}% vs. misma hora la semana pasada`}
          </Text>
        ) : null}
      </View>
      {onSetGoal ? <DailyGoal total={sales.total} goal={goal} onSetGoal={onSetGoal} /> : null}
      <View style={styles.figures}>
        <HeroSparkline data={sales.sparkline ?? []} color={colors.accent} />
        <View style={styles.stats}>
          <MiniStat label="Órdenes" value={String(sales.orderCount)} icon={Receipt} />
          <MiniStat label="Ticket prom." value={formatCLP(sales.avgTicket)} icon={Wallet} />
        </View>
      </View>
    </LinearGradient>
  );
}

/**
 * Keyed by the direction that comes with the sales, so the colour doesn't depend on reading the
 * sign of the percentage.
 */
const DIRECTIONS: Readonly<Record<string, { icon: Icon; color: string }>> = {
  up: { icon: TrendingUp, color: colors.success },
  down: { icon: TrendingDown, color: colors.danger },
};
/**
 * For a direction that is neither up nor down.
 */
const NEUTRAL = { icon: Minus, color: colors.textMuted };

/**
 * The pill beside the total: an arrow and the percentage in one colour, over a thin wash of the
 * same colour.
 */
function SinceYesterday({ sales: { deltaVsYesterdayPct, direction } }: { sales: SalesToday }) {
  // Without a figure for yesterday there is no pill, rather than a neutral one.
  if (!deltaVsYesterdayPct) return null;
  const { icon: Glyph, color } = DIRECTIONS[direction] ?? NEUTRAL;
  return (
    <View style={[styles.pill, { backgroundColor: withAlpha(color, 0.14) }]}>
      <Glyph size={14} color={color} />
      <Text variant="caption" style={[styles.strong, { color }]}>
        {`${withDecimalComma(deltaVsYesterdayPct)}%`}
      </Text>
    </View>
  );
}

/**
 * The target covers the card by its absolute position and repeats the card's corner radius, so
 * that the pressed shade follows the rounded edge. The total may shrink, which leaves room for the
 * pill on the same line.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.md,
    padding: space.lg,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: withAlpha(colors.accent, 0.3),
  },
  target: { position: 'absolute', inset: 0, borderRadius: 24 },
  pressed: { backgroundColor: 'rgba(255,255,255,0.05)' },
  // A press on a figure falls through to the card.
  figures: { gap: space.xs, pointerEvents: 'none' },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  caption: { flex: 1 },
  total: { flexShrink: 1 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: space.sm,
    paddingVertical: 3,
    borderRadius: radius.pill,
  },
  strong: { fontWeight: font.weight.bold },
  stats: {
    flexDirection: 'row',
    gap: space.md,
    marginTop: space.sm,
    paddingTop: space.md,
    borderTopWidth: 1,
    borderTopColor: 'rgba(255,255,255,0.08)',
  },
});
