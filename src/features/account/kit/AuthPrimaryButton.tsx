/*
 * Draws the main button of a form, which sends it and shows that the request runs. While pending,
 * a spinner joins the label and presses are refused.
 */
import { ActivityIndicator, StyleSheet } from 'react-native';
import { PressableScale, Text } from '@/ui';
import { authColors, font, radius, space } from '@/ui/tokens';

type AuthPrimaryButtonProps = {
  label: string;
  /** Takes the label's place while the request runs. */
  pendingLabel?: string;
  onPress: () => void;
  /**
   * For a form that isn't ready; unlike pending, it shows no spinner and doesn't report the button
   * as busy.
   */
  disabled?: boolean;
  pending?: boolean;
};

export function AuthPrimaryButton({
  label,
  pendingLabel = label,
  onPress,
  disabled = false,
  pending = false,
}: AuthPrimaryButtonProps) {
  // Both reasons block and fade the button alike, so a second press can't send the form again once
  // pending has been rendered. Without a pendingLabel the label stays as it is.
  const isBlocked = disabled || pending;
  return (
    <PressableScale
      role="button"
      aria-disabled={isBlocked}
      aria-busy={pending}
      disabled={isBlocked}
      scaleTo={0.98}
      onPress={onPress}
      style={[styles.button, isBlocked && styles.blocked]}
    >
      {pending && <ActivityIndicator size="small" color={authColors.onAccent} />}
      <Text style={styles.label}>{pending ? pendingLabel : label}</Text>
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    backgroundColor: authColors.accent,
  },
  blocked: { opacity: 0.55 },
  label: { fontWeight: font.weight.bold, color: authColors.onAccent },
});
