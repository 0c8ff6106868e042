/*
 * A pressable card with the role of a radio, whose content comes in as children. It draws the
 * frame and the checked look and tells screen readers the state, while the caller decides what is
 * checked and what a press does.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useAppColor } from '../appColor';
import { Pressable } from '../motion/Pressable';
import { colors, radius, space } from '../tokens';

type ChoiceCardProps = {
  label: string;
  /**
   * Only read out by screen readers; a hint people should see belongs in the children.
   */
  hint?: string;
  isChecked: boolean;
  disabled: boolean;
  /**
   * Applied last, so it wins over the checked and pressed looks.
   */
  style?: StyleProp<ViewStyle>;
  onPress: () => void;
  children: ReactNode;
};

/** One of several, of which one can be chosen. What stands in it is the caller's matter. */
export function ChoiceCard({
  label,
  hint,
  isChecked,
  disabled,
  style,
  onPress,
  children,
}: ChoiceCardProps) {
  // The checked background appends 14 to this colour as hex alpha, 20 of 255 or about 8 %, so it
  // has to be in "#RRGGBB" form.
  const appColor = useAppColor();
  return (
    <Pressable
      role="radio"
      aria-label={label}
      accessibilityHint={hint}
      aria-checked={isChecked}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        isChecked && { borderColor: appColor, backgroundColor: `${appColor}14` },
        pressed && styles.pressed,
        style,
      ]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  pressed: { opacity: 0.8 },
});
