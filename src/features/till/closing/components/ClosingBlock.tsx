/*
 * Draws a tinted box with a title, a muted description and the caller's own content below them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type ClosingBlockProps = {
  title: string;
  description: string;
  /** It keeps the till from closing. */
  isObstacle?: boolean;
  children: ReactNode;
};

/** Something to see to before the drawer is counted. */
export function ClosingBlock({ title, description, isObstacle, children }: ClosingBlockProps) {
  // When isObstacle is left out, the box takes the warning tone and the title keeps its usual
  // colour. An obstacle turns border, background and title to the danger colour.
  const tone = isObstacle ? colors.danger : colors.warning;
  return (
    <View
      style={[
        styles.block,
        { borderColor: withAlpha(tone, 0.3), backgroundColor: withAlpha(tone, 0.08) },
      ]}
    >
      <View style={styles.texts}>
        <Text style={[styles.title, isObstacle && styles.obstacle]}>{title}</Text>
        <Text variant="caption" tone="muted">
          {description}
        </Text>
      </View>
      {children}
    </View>
  );
}

/**
 * The block has a border width but no border colour, which comes with the tone.
 */
const styles = StyleSheet.create({
  block: { gap: space.md, padding: space.md, borderRadius: radius.lg, borderWidth: 1 },
  texts: { gap: space.xs },
  title: { fontWeight: font.weight.bold },
  obstacle: { color: colors.danger },
});
