/*
 * Draws the outlined button for a second choice beside the main one. It has the same height,
 * corners and press effect, but no pending state: a caller with a running request has to pass
 * disabled.
 */
import { StyleSheet } from 'react-native';
import { PressableScale, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { authColors, font, radius, space } from '@/ui/tokens';

type AuthSecondaryButtonProps = {
  label: string;
  /**
   * Takes the colour of the label; without it the label stands alone in the middle.
   */
  icon?: Icon;
  onPress: () => void;
  disabled?: boolean;
};

export function AuthSecondaryButton({
  label,
  icon: Glyph,
  onPress,
  disabled = false,
}: AuthSecondaryButtonProps) {
  return (
    <PressableScale
      role="button"
      aria-disabled={disabled}
      disabled={disabled}
      scaleTo={0.98}
      onPress={onPress}
      style={[styles.button, disabled && styles.blocked]}
    >
      {Glyph && <Glyph size={16} color={authColors.text} />}
      <Text style={styles.label}>{label}</Text>
    </PressableScale>
  );
}

/**
 * The minimum height of 48 matches the primary button, so the two line up when stacked; change
 * both together.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: authColors.divider,
  },
  blocked: { opacity: 0.55 },
  label: { fontWeight: font.weight.medium, color: authColors.text },
});
