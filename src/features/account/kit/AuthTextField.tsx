/*
 * Draws a labelled text input with optional icon, fixed prefix, show-and-hide button and error
 * line. One generated id ties label, input and error together for screen readers. The props it
 * doesn't use itself go on to the TextInput. Focus and, unless the caller takes it over, the
 * visibility of a secret text are kept here; the text itself belongs to the caller.
 */
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import { type ComponentProps, type Ref, useId, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: the sign-in screens have a field of their own
import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { fontFace } from '@/ui/text/fontFace';
import { authColors, font, radius, space } from '@/ui/tokens';
import { FieldLabel } from './FieldLabel';

/**
 * Lets other files type a ref to the field without importing TextInput, which the lint rule
 * restricts.
 */
export type AuthInput = TextInput;

type AuthTextFieldProps = ComponentProps<typeof TextInput> & {
  ref?: Ref<AuthInput>;
  label: string;
  /**
   * Null, undefined and an empty string all count as no error.
   */
  error?: string | null;
  leftIcon?: Icon;
  /** Stands before the text and can't be changed, as a country's dial code. */
  prefix?: string;
  /** Hides the text behind a button that shows it. */
  secureToggle?: boolean;
  /** Without it the field itself knows whether the text shows. */
  secureVisible?: boolean;
  /**
   * Needed along with secureVisible: the caller then holds the state and has to change it on a
   * press.
   */
  onSecureToggle?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
};

export function AuthTextField({
  label,
  error,
  leftIcon: LeftIcon,
  prefix,
  secureToggle = false,
  secureVisible,
  onSecureToggle,
  secureTextEntry,
  containerStyle,
  style,
  onFocus,
  onBlur,
  ...input
}: AuthTextFieldProps) {
  // Unique for each field, so two fields on one screen never share a label or an error.
  const id = useId();
  const [focused, setFocused] = useState(false);
  const [ownVisible, setOwnVisible] = useState(false);
  // With ?? a false from the caller counts and keeps the text hidden; with || the field's own
  // state would take over.
  const isVisible = secureVisible ?? ownVisible;
  // The invalid style comes after the focused one, so a focused field with an error keeps the red
  // border on the focus background. Props set before the spread are defaults a caller can replace;
  // those after it hold. With secureToggle, the visibility decides and a passed secureTextEntry is
  // ignored.
  return (
    <View style={[styles.field, containerStyle]}>
      <FieldLabel text={label} inputId={id} />
      <View style={[styles.row, focused && styles.rowFocused, error ? styles.rowInvalid : null]}>
        {LeftIcon && (
          <View aria-hidden style={styles.icon}>
            <LeftIcon size={16} color={focused ? authColors.accent : authColors.icon} />
          </View>
        )}
        {prefix && (
          <View style={styles.prefix}>
            <Text style={styles.prefixText}>{prefix}</Text>
          </View>
        )}
        <TextInput
          id={id}
          accessibilityLabel={label}
          aria-invalid={Boolean(error)}
          aria-describedby={error ? `${id}-error` : undefined}
          accessibilityHint={error ?? undefined}
          placeholderTextColor={authColors.textFaint}
          selectionColor={authColors.accent}
          cursorColor={authColors.accent}
          keyboardAppearance="dark"
          maxFontSizeMultiplier={1.4}
          // Whatever was wrong is corrected without another tap. A browser knows it by the second name.
          submitBehavior="submit"
          blurOnSubmit={false}
          {...input}
          secureTextEntry={secureToggle ? !isVisible : secureTextEntry}
          onFocus={(event) => {
            setFocused(true);
            // The caller's handler was taken out of the spread props, so it has to be called here
            // or it would be lost.
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, style, fontFace(StyleSheet.flatten(style)?.fontWeight)]}
        />
        {secureToggle && (
          <SecureToggle
            isVisible={isVisible}
            onPress={onSecureToggle ?? (() => setOwnVisible((visible) => !visible))}
          />
        )}
      </View>
      {error ? (
        <Text id={`${id}-error`} variant="caption" aria-live="polite" style={styles.error}>
          {error}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The label names what a press will do, while the icon shows the present state: an open eye means
 * the text can be read.
 */
function SecureToggle({ isVisible, onPress }: { isVisible: boolean; onPress: () => void }) {
  const Glyph = isVisible ? Eye : EyeOff;
  return (
    <Pressable
      role="button"
      aria-label={isVisible ? 'Ocultar contraseña' : 'Mostrar contraseña'}
      onPress={onPress}
      style={styles.toggle}
    >
      <Glyph size={18} color={authColors.iconMuted} />
    </Pressable>
  );
}

/**
 * The input stretches over the full row, so a tap near the edge still lands in it. Its minWidth of
 * 0 lets it shrink beside prefix and button, where a browser would otherwise keep an input's
 * natural width.
 */
const styles = StyleSheet.create({
  field: { gap: 6 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 48,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: authColors.border,
    backgroundColor: authColors.surfaceAlt,
    overflow: 'hidden',
  },
  rowFocused: {
    backgroundColor: authColors.surfaceAltFocus,
    borderColor: authColors.borderFocus,
  },
  rowInvalid: { borderColor: authColors.danger },
  icon: { marginLeft: 14 },
  prefix: {
    alignSelf: 'stretch',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRightWidth: 1,
    borderRightColor: authColors.divider,
  },
  prefixText: { color: authColors.textMuted },
  input: {
    flex: 1,
    alignSelf: 'stretch',
    minWidth: 0,
    paddingHorizontal: space.md,
    paddingVertical: 0,
    fontSize: font.size.md,
    color: authColors.text,
    // The row shows the focus; a browser would draw its own ring inside it.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  toggle: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  error: { color: authColors.danger },
});
