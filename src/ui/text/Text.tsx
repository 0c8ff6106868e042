import type { ComponentProps, Ref } from 'react';
import { Text as NativeText, StyleSheet } from 'react-native';
import { colors } from '../tokens';
import { fontFace } from './fontFace';
import { SCALE_CAPS, type TextVariant, textVariants } from './textVariants';
import { wholeDates } from './wholeDates';

type TextTone = 'default' | 'muted' | 'faint' | 'accent' | 'danger' | 'success';

export type TextProps = ComponentProps<typeof NativeText> & {
  ref?: Ref<NativeText>;
  variant?: TextVariant;
  tone?: TextTone;
};

const tones = StyleSheet.create({
  default: { color: colors.text },
  muted: { color: colors.textMuted },
  faint: { color: colors.textFaint },
  accent: { color: colors.accent },
  danger: { color: colors.danger },
  success: { color: colors.success },
});

const styles = StyleSheet.create({ rest: { minWidth: 0 } });

const SECTION = { 'aria-level': 2 };

export function Text({ variant = 'body', tone = 'default', style, children, ...rest }: TextProps) {
  const look = textVariants[variant];
  const own = StyleSheet.flatten(style);
  return (
    <NativeText
      maxFontSizeMultiplier={SCALE_CAPS[variant]}
      // A browser takes a heading without a level for the title of the page.
      {...(rest.role === 'heading' && SECTION)}
      {...rest}
      style={[
        look,
        // In a browser, a long word would push out whatever stands beside a text that takes the rest.
        own?.flex !== undefined && styles.rest,
        tones[tone],
        style,
        !own?.fontFamily && fontFace(own?.fontWeight ?? look.fontWeight),
      ]}
    >
      {wholeDates(children)}
    </NativeText>
  );
}
