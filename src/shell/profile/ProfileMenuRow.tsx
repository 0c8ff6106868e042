/*
 * Draws one pressable line of the profile menu, with an icon and a label, and leaves all behaviour
 * to the onPress it is given.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import type { NavIcon } from '../navIcons';

type ProfileMenuRowProps = {
  icon: NavIcon;
  label: string;
  /**
   * Tints icon and label alike. Without it the icon is muted, while the label gets no style and
   * keeps the colour Text has by itself.
   */
  color?: string;
  onPress: () => void;
};

export function ProfileMenuRow({ icon: Icon, label, color, onPress }: ProfileMenuRowProps) {
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon size={18} color={color ?? colors.textMuted} />
      <Text style={color ? { color } : undefined}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
  },
  pressed: { backgroundColor: colors.fieldFocus },
});
