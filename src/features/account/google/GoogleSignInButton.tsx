/*
 * Draws the button that starts a Google sign-in, with the logo beside its label. It knows nothing
 * of the sign-in itself: the caller passes the action and disables the button while that runs.
 */
import { StyleSheet } from 'react-native';
import { PressableScale, Text } from '@/ui';
import { authColors, font, radius, space } from '@/ui/tokens';
import { GoogleG } from './GoogleG';

type GoogleSignInButtonProps = { onPress: () => void; disabled?: boolean };

/**
 * `disabled` goes to three places: it blocks the press, tells screen readers and halves the
 * opacity.
 */
export function GoogleSignInButton({ onPress, disabled = false }: GoogleSignInButtonProps) {
  return (
    <PressableScale
      role="button"
      aria-label="Continuar con Google"
      aria-disabled={disabled}
      disabled={disabled}
      scaleTo={0.98}
      onPress={onPress}
      style={[styles.button, disabled && styles.disabled]}
    >
      <GoogleG />
      <Text style={styles.label}>Continuar con Google</Text>
    </PressableScale>
  );
}

/**
 * The border and label colours are fixed here and don't come from the theme's tokens.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    height: 48,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: '#DADCE0',
    backgroundColor: authColors.googleBg,
  },
  disabled: { opacity: 0.5 },
  label: { fontWeight: font.weight.medium, color: '#1F1F1F' },
});
