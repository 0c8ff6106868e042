import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { PressableScale } from '../motion/PressableScale';
import { Text } from '../text/Text';
import { colors, font, radius, space, withAlpha } from '../tokens';
import { cardShadow } from './cardStyles';

type NavCardProps = {
  icon: Icon;
  tone?: string;
  title: string;
  description?: string;
  onPress: () => void;
};

/** Leads to another screen. */
export function NavCard({
  icon: Glyph,
  tone = colors.textMuted,
  title,
  description,
  onPress,
}: NavCardProps) {
  return (
    <PressableScale
      role="button"
      aria-label={title}
      accessibilityHint={description}
      onPress={onPress}
      style={[styles.card, cardShadow]}
    >
      <View style={[styles.tile, { backgroundColor: withAlpha(tone, 0.12) }]}>
        <Glyph size={20} color={tone} />
      </View>
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        {description ? (
          <Text variant="caption" tone="muted">
            {description}
          </Text>
        ) : null}
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  tile: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.medium },
});
