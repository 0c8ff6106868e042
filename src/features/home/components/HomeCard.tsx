/*
 * Gives the home cards their common frame: surface, padding, an optional tint and an optional
 * heading. With onPress the whole card becomes one button, without it a plain view, and the
 * content is the same in both.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { PressableScale } from '@/ui/motion/PressableScale';
import { colors, font, space, withAlpha } from '@/ui/tokens';

/**
 * The chevron belongs to the heading, so a card without a title shows none even when it can be
 * pressed.
 */
type HomeCardProps = {
  title?: string;
  icon?: Icon;
  /** Colours the whole card. */
  tint?: string;
  /** Where what the card shows is too long to be its name. */
  label?: string;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A card that leads to the screen behind its figures, if there is one. */
export function HomeCard({
  title,
  icon: Glyph,
  tint,
  label,
  onPress,
  style,
  children,
}: HomeCardProps) {
  // Later entries win: the tint replaces the surface and border colours, and the caller's style
  // can override both, such as turning the column into a row.
  const look = [
    styles.card,
    tint !== undefined && {
      backgroundColor: withAlpha(tint, 0.1),
      borderColor: withAlpha(tint, 0.28),
    },
    style,
  ];
  const content = (
    <>
      {title ? (
        <View style={styles.heading}>
          {Glyph ? <Glyph size={18} color={tint ?? colors.textMuted} /> : null}
          <Text style={styles.title}>{title}</Text>
          {onPress ? <ChevronRight size={18} color={colors.textFaint} /> : null}
        </View>
      ) : null}
      {children}
    </>
  );
  // The label is dropped here, as it names the button alone.
  if (!onPress) return <View style={look}>{content}</View>;
  return (
    <PressableScale role="button" aria-label={label} onPress={onPress} style={look}>
      {content}
    </PressableScale>
  );
}

/**
 * The transparent border takes up its 1 point in untinted cards too, so a tint doesn't change the
 * size.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.sm,
    padding: space.lg,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: 'transparent',
    backgroundColor: colors.surface,
  },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1, fontWeight: font.weight.bold },
});
