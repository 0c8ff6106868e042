/*
 * Draws the row at the top of a page: a way back, the title with an optional line below it, and
 * whatever the caller puts on the right. The title also goes to `usePageTitle`, which names the
 * tab in a browser and may bring the focus to this heading, found by its level of one.
 */
import { useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '../motion/Pressable';
import { FittingText } from '../text/FittingText';
import { Text } from '../text/Text';
import { colors, radius, space } from '../tokens';
import { usePageTitle } from './usePageTitle';

type ScreenHeaderProps = {
  title: string;
  subtitle?: string;
  back?: boolean;
  right?: ReactNode;
};

export function ScreenHeader({ title, subtitle, back = true, right }: ScreenHeaderProps) {
  usePageTitle(title);
  return (
    <View style={styles.row}>
      {back && <BackButton />}
      <View style={styles.titles}>
        <FittingText variant="heading" role="heading" aria-level={1} style={styles.title}>
          {title}
        </FittingText>
        {subtitle ? (
          <Text variant="caption" tone="muted" numberOfLines={1}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {right}
    </View>
  );
}

/**
 * A page that was opened directly has nothing to go back to. It is replaced by `/(app)` instead of
 * covered, so that going back from there doesn't lead to it again.
 */
function BackButton() {
  const router = useRouter();
  return (
    <Pressable
      role="button"
      aria-label="Volver"
      hitSlop={10}
      onPress={() => (router.canGoBack() ? router.back() : router.replace('/(app)'))}
      style={({ pressed }) => [styles.back, pressed && styles.pressed]}
    >
      <Text aria-hidden maxFontSizeMultiplier={1} style={styles.glyph}>
        ‹
      </Text>
    </Pressable>
  );
}

/**
 * The button is 40 by 40, and its `hitSlop` of 10 on each side makes 60 by 60 react to touch.
 * `titles` takes the width that is left, which keeps `right` at the edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingBottom: space.xl },
  titles: { flex: 1, gap: 2 },
  title: { lineHeight: 32 },
  back: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  pressed: { opacity: 0.8 },
  glyph: { fontSize: 28, lineHeight: 32 },
});
