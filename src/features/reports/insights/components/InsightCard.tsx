/*
 * Draws one piece of advice as a tinted card. With a target the whole card is a single button that
 * opens it; without one it is plain content. Both forms show the same `Face`, which takes its
 * colour and icon from the tone.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { router } from 'expo-router';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Lightbulb from 'lucide-react-native/icons/lightbulb';
import OctagonAlert from 'lucide-react-native/icons/octagon-alert';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { StyleSheet, View } from 'react-native';
import { cardShadow, PressableScale, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import type { Insight } from '../insight';
import { InsightIcon } from './InsightIcon';

/**
 * The Record demands an entry for each tone, so a tone added to `Insight` won't compile until it
 * has a look here.
 */
const LOOKS: Readonly<Record<Insight['tone'], { color: string; icon: Icon }>> = {
  bad: { color: colors.danger, icon: OctagonAlert },
  warn: { color: colors.warning, icon: TriangleAlert },
  info: { color: '#9670F7', icon: Lightbulb },
  good: { color: colors.success, icon: TrendingUp },
};

export function InsightCard({ insight }: { insight: Insight }) {
  const { title, body, to, actionLabel } = insight;
  // Title and body form one label, so that a screen reader reads the card as a whole.
  const name = `${title}. ${body}`;
  // With nothing to open, the card must not announce itself as a button.
  if (!to) {
    return (
      <View style={[styles.card, cardShadow]}>
        <View accessible accessibilityRole="summary" aria-label={name} style={styles.clip}>
          <Face insight={insight} />
        </View>
      </View>
    );
  }
  // `actionLabel` may be missing even when there is a target: the card can still be pressed and
  // gets a general hint, but `Face` then shows no action line.
  return (
    <View style={[styles.card, cardShadow]}>
      <PressableScale
        role="button"
        aria-label={name}
        accessibilityHint={actionLabel ?? 'Abre el reporte'}
        onPress={() => router.navigate(to)}
        style={styles.clip}
      >
        <Face insight={insight} />
      </PressableScale>
    </View>
  );
}

/**
 * The tint fades from the top left corner, at 12 per cent of the tone's colour, to the plain
 * surface at the bottom right. The action line is no button of its own, as the press belongs to
 * the card around it.
 */
function Face({ insight: { tone, title, body, to, actionLabel } }: { insight: Insight }) {
  const { color, icon } = LOOKS[tone];
  return (
    <LinearGradient
      colors={[withAlpha(color, 0.12), colors.surface]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.face}
    >
      <View style={styles.row}>
        <InsightIcon icon={icon} color={color} />
        <View style={styles.texts}>
          <Text style={styles.strong}>{title}</Text>
          <Text variant="caption" tone="muted">
            {body}
          </Text>
        </View>
      </View>
      {to && actionLabel ? (
        <View style={styles.action}>
          <Text variant="caption" style={[styles.strong, { color }]}>
            {actionLabel}
          </Text>
          <ArrowRight size={14} color={color} />
        </View>
      ) : null}
    </LinearGradient>
  );
}

/**
 * `card` and `clip` need the same radius, or the corners of one would show beside the other.
 */
const styles = StyleSheet.create({
  // The shadow lies outside of what clips the face.
  card: { borderRadius: 16, backgroundColor: colors.surface },
  clip: { borderRadius: 16, overflow: 'hidden' },
  face: { gap: 10, padding: 16 },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  texts: { flex: 1, gap: space.xs },
  strong: { fontWeight: font.weight.bold },
  action: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-end', gap: space.xs },
});
