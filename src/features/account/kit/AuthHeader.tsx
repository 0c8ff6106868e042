/*
 * Draws the top of a sign-in form: an icon in a badge, a heading and an optional line below. The
 * badge is hidden from screen readers, as the heading already says what the form is for.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { PageHeading } from '@/ui/screen/PageHeading';
import { authColors, font, radius, space } from '@/ui/tokens';

/**
 * The subtitle is a node, so a caller can emphasise part of it. It is placed inside a Text, so it
 * should hold text or nested Text.
 */
type AuthHeaderProps = { icon: Icon; title: string; subtitle?: ReactNode };

/**
 * The icon is renamed because JSX takes a lowercase tag for a built-in element.
 */
export function AuthHeader({ icon: Glyph, title, subtitle }: AuthHeaderProps) {
  return (
    <View style={styles.header}>
      <View aria-hidden style={styles.badge}>
        <Glyph size={22} color={authColors.accent} />
      </View>
      <PageHeading title={title} style={styles.title} />
      {subtitle ? (
        <Text variant="caption" style={styles.subtitle}>
          {subtitle}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { alignItems: 'center', gap: space.sm, marginBottom: space.sm },
  badge: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.xs,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: authColors.accentSoftBorder,
    backgroundColor: authColors.accentSoftBg,
  },
  title: {
    fontSize: font.size.lg,
    fontWeight: font.weight.black,
    textAlign: 'center',
    color: authColors.text,
  },
  subtitle: { maxWidth: 320, lineHeight: 20, textAlign: 'center', color: authColors.textMuted },
});
