/*
 * Draws the main figure of the overview as one large card that can be pressed, with its change
 * against the past and a small line chart. The change is worked out once and used twice, for the
 * badge that is seen and for the label that is read aloud, so the two agree.
 */
import { LinearGradient } from 'expo-linear-gradient';
import ArrowDown from 'lucide-react-native/icons/arrow-down';
import ArrowUp from 'lucide-react-native/icons/arrow-up';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Minus from 'lucide-react-native/icons/minus';
import { StyleSheet, View } from 'react-native';
import type { ReportKpi } from '@/domain/reports/useOverview';
import { formatDeltaPct, PressableScale, Sparkline, Text, tabularNums } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { dirFromPct } from '../period/reportRange';

/**
 * The word is for the spoken label, the icon and color are for the badge.
 */
const DIRECTIONS = {
  up: { word: 'sube', icon: ArrowUp, color: colors.success },
  down: { word: 'baja', icon: ArrowDown, color: colors.danger },
  flat: { word: 'sin cambio', icon: Minus, color: colors.textFaint },
} as const;

type OverviewHeroProps = {
  /** The sales. */
  kpi: ReportKpi;
  sparkline: readonly number[];
  rangeLabel: string;
  /**
   * Tints the border, the gradient and the sparkline; the badge takes the color of its direction
   * instead.
   */
  tone: string;
  onPress: () => void;
};

export function OverviewHero({ kpi, sparkline, rangeLabel, tone, onPress }: OverviewHeroProps) {
  const { label, value, deltaPct } = kpi;
  // A direction from the service wins over the one derived from the percentage.
  const { word, icon: Arrow, color } = DIRECTIONS[kpi.direction ?? dirFromPct(deltaPct)];
  // Without a change, or with a numeric 0, this is null: the badge is left out and the label below
  // ends after the value.
  const change = deltaPct ? formatDeltaPct(deltaPct) : null;
  // Begins with its own comma, so that it can follow the value directly: with a rise the label
  // goes on as ", sube" and the percentage, and otherwise nothing is added.
  const news = change ? `, ${word} ${change}` : '';
  return (
    <PressableScale
      role="button"
      aria-label={`${label} ${rangeLabel}: ${value}${news}. Abrir el reporte de ventas`}
      onPress={onPress}
      style={[styles.card, { borderColor: withAlpha(tone, 0.2) }]}
    >
      <LinearGradient
        colors={[withAlpha(tone, 0.2), withAlpha(tone, 0)]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={styles.face}
      >
        <View style={styles.line}>
          <Text variant="caption" tone="muted" numberOfLines={1} style={styles.wide}>
            {`${label} · ${rangeLabel}`}
          </Text>
          <ChevronRight size={18} color={colors.textFaint} />
        </View>
        <View style={styles.line}>
          <FittingText
            variant="title"
            minimumFontScale={0.5}
            style={[styles.wide, styles.value, tabularNums]}
          >
            {value}
          </FittingText>
          {change ? (
            <View style={[styles.change, { backgroundColor: withAlpha(color, 0.16) }]}>
              <Arrow size={14} color={color} />
              <Text variant="caption" style={[styles.strong, { color }]}>
                {change}
              </Text>
            </View>
          ) : null}
        </View>
        <Sparkline data={sparkline} color={tone} />
      </LinearGradient>
    </PressableScale>
  );
}

/**
 * The value's fixed line height goes with FittingText, which may shrink the font to half; the text
 * beside the chevron and the badge takes the room that is left.
 */
const styles = StyleSheet.create({
  card: {
    borderWidth: 1,
    borderRadius: radius.lg,
    overflow: 'hidden',
    backgroundColor: colors.surface,
  },
  face: { gap: space.md, padding: space.lg },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  wide: { flex: 1 },
  // A value that shrinks keeps the card's height.
  value: { lineHeight: 42 },
  change: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: space.xs,
    borderRadius: radius.pill,
  },
  strong: { fontWeight: font.weight.bold },
});
