/*
 * Draws a card that is one large button: a tinted icon, a title, an optional description and a
 * chevron. It knows nothing of where it leads; the owner does that in `onPress`.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { PressableScale } from '../motion/PressableScale';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';
import { IconTile } from '../visuals/IconTile';
import { cardShadow } from './cardStyles';

type NavCardProps = {
  icon: Icon;
  /**
   * A colour for the icon tile, unlike the `tone` of `Text`, which takes names such as "muted".
   */
  tone?: string;
  title: string;
  /**
   * Shown under the title and also given to screen readers as the hint.
   */
  description?: string;
  onPress: () => void;
};

/** Leads to another screen. */
export function NavCard({
  icon,
  tone = colors.textMuted,
  title,
  description,
  onPress,
}: NavCardProps) {
  // The label is the title alone, since the description already comes as the hint.
  return (
    <PressableScale
      role="button"
      aria-label={title}
      accessibilityHint={description}
      onPress={onPress}
      style={[styles.card, cardShadow]}
    >
      <IconTile icon={icon} tint={tone} strength={0.12} />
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

/**
 * `texts` takes the room between the tile and the chevron, which keeps the chevron at the right
 * edge.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.medium },
});
