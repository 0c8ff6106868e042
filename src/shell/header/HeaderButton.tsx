/*
 * Draws a round glass button around one icon, with haptic feedback and a slight shrink while
 * pressed. The icon has no text, so `label` is what a screen reader announces.
 */
import { StyleSheet } from 'react-native';
import { Glass, PressableScale } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';

type HeaderButtonProps = {
  readonly icon: Icon;
  readonly label: string;
  readonly size?: number;
  readonly color?: string;
  readonly onPress: () => void;
};

export function HeaderButton({
  icon: Glyph,
  label,
  size = 22,
  color = colors.text,
  onPress,
}: HeaderButtonProps) {
  return (
    <PressableScale
      haptic
      scaleTo={0.9}
      hitSlop={8}
      role="button"
      aria-label={label}
      onPress={onPress}
    >
      <Glass interactive style={styles.pill}>
        <Glyph size={size} color={color} />
      </Glass>
    </PressableScale>
  );
}

/**
 * Half of 42 as the radius makes a circle; the `hitSlop` of 8 on each side widens the touch target
 * to 58 points.
 */
const styles = StyleSheet.create({
  pill: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
  },
});
