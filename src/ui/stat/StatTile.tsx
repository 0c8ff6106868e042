/*
 * Draws one figure as a card: label, value, and below them either a change with its icon or a
 * hint. The caller gives the change as a size and a direction; this code formats the one and picks
 * icon, word and colour by the other. The card's face is built once and then set in a button or in
 * a plain summary, under the same spoken name.
 */
import { LinearGradient } from 'expo-linear-gradient';
import Minus from 'lucide-react-native/icons/minus';
import TrendingDown from 'lucide-react-native/icons/trending-down';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import { cardShadow, tabularNums } from '../card/cardStyles';
import type { Icon } from '../icon';
import { PressableScale } from '../motion/PressableScale';
import { FittingText } from '../text/FittingText';
import { Text } from '../text/Text';
import { colors, font, radius, withAlpha } from '../tokens';
import { formatDeltaPct } from './formatDeltaPct';

export type StatDirection = 'up' | 'down' | 'flat';
type StatPolarity = 'higher-better' | 'lower-better';

export type StatTileProps = {
  label: string;
  value: string;
  /** The change against an earlier period, in per cent. */
  deltaPct?: number | string;
  /**
   * Given apart from `deltaPct`, whose sign `formatDeltaPct` drops: -5 without a direction still
   * gets the flat icon and word.
   */
  direction?: StatDirection;
  /** Whether going up is the good news. */
  polarity?: StatPolarity;
  icon?: Icon;
  tone?: string;
  /** Shown while there is no change to show. */
  hint?: string;
  onPress?: () => void;
};

/**
 * The words go only into the spoken name; on screen the icon stands for them.
 */
const DIRECTIONS: Record<StatDirection, { icon: Icon; word: string }> = {
  up: { icon: TrendingUp, word: 'sube' },
  down: { icon: TrendingDown, word: 'baja' },
  flat: { icon: Minus, word: 'sin cambio' },
};

function deltaColor(direction: StatDirection, polarity: StatPolarity) {
  // Has to come first: below, 'flat' would count as not up, and so as good news under
  // 'lower-better'.
  if (direction === 'flat') return colors.textFaint;
  // Good when both sides agree: 'down' with 'lower-better' is false === false, so success; 'up'
  // with 'lower-better' is true === false, so danger.
  const isGood = (direction === 'up') === (polarity === 'higher-better');
  return isGood ? colors.success : colors.danger;
}

export function StatTile({
  label,
  value,
  deltaPct,
  direction = 'flat',
  polarity = 'higher-better',
  icon,
  tone,
  hint,
  onPress,
}: StatTileProps) {
  const appColor = useAppColor();
  const color = tone ?? appColor;
  // The number 0 counts as no change, so the hint takes its place.
  const delta = deltaPct ? formatDeltaPct(deltaPct) : undefined;
  const news = delta ? `${DIRECTIONS[direction].word} ${delta}` : hint;
  // A `deltaPct` of -12.46 with 'down' gives "Ventas: 80, baja 12,5%". Without a change the hint
  // ends the name, and without either it stops at the value.
  const name = `${label}: ${value}${news ? `, ${news}` : ''}`;
  const face = (
    <LinearGradient
      colors={[withAlpha(color, 0.13), colors.surface, colors.surface]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.face}
    >
      <View style={styles.heading}>
        {icon && <TileIcon icon={icon} color={color} />}
        <FittingText variant="caption" tone="muted" minimumFontScale={0.75} style={styles.label}>
          {label}
        </FittingText>
      </View>
      <FittingText variant="heading" minimumFontScale={0.5} style={[styles.value, tabularNums]}>
        {value}
      </FittingText>
      {delta && (
        <Delta
          text={delta}
          icon={DIRECTIONS[direction].icon}
          color={deltaColor(direction, polarity)}
        />
      )}
      {!delta && hint ? (
        <Text variant="caption" tone="faint" numberOfLines={1} style={styles.small}>
          {hint}
        </Text>
      ) : null}
    </LinearGradient>
  );
  if (!onPress) {
    return (
      <View
        accessible
        accessibilityRole="summary"
        aria-label={name}
        style={[styles.tile, cardShadow]}
      >
        {face}
      </View>
    );
  }
  // The shadow sits on the outer view because `clip` hides its overflow, and on iOS that would cut
  // off a shadow of the same view.
  return (
    <View style={[styles.tile, cardShadow]}>
      <PressableScale role="button" aria-label={name} onPress={onPress} style={styles.clip}>
        {face}
      </PressableScale>
    </View>
  );
}

function TileIcon({ icon: Glyph, color }: { icon: Icon; color: string }) {
  return (
    <View style={[styles.badge, { backgroundColor: withAlpha(color, 0.16) }]}>
      <Glyph size={14} color={color} />
    </View>
  );
}

function Delta({ text, icon: Glyph, color }: { text: string; icon: Icon; color: string }) {
  return (
    <View style={[styles.delta, { backgroundColor: withAlpha(color, 0.13) }]}>
      <Glyph size={12} color={color} />
      <Text variant="caption" style={[styles.small, styles.strong, { color }]}>
        {text}
      </Text>
    </View>
  );
}

/**
 * In a wrapping row, two tiles of 47% leave 6% for the gap and a third goes to the next line: at a
 * width of 300, 141 + 141 leaves 18. A tile alone in its row grows to fill it.
 */
const styles = StyleSheet.create({
  tile: { flexBasis: '47%', flexGrow: 1, borderRadius: 16, backgroundColor: colors.surface },
  clip: { flexGrow: 1, borderRadius: 16, overflow: 'hidden' },
  face: { flexGrow: 1, gap: 6, padding: 14, borderRadius: 16 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { flex: 1 },
  // A value that shrinks keeps the height of the tile beside it.
  value: { lineHeight: 32 },
  badge: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
  },
  delta: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: radius.pill,
  },
  small: { fontSize: font.size.xs },
  strong: { fontWeight: font.weight.bold },
});
