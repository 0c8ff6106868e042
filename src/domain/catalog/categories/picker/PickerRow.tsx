/*
 * Draws one pressable row of a picker: something in front, then a title over a subtitle, each cut
 * to one line. It holds no state of its own; the owner says whether it is selected and what a
 * press does. Later styles win, so a nested row is at least 58 high instead of 66, and a selected
 * one keeps its tint while pressed.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type PickerRowProps = {
  leading: ReactNode;
  title: string;
  subtitle: string;
  /**
   * Read out as the row's name in place of its texts, so it has to carry what they say.
   */
  label: string;
  /** "#RRGGBB" */
  tint: string;
  isSelected: boolean;
  isNested?: boolean;
  onPress: () => void;
};

export const PickerRow = ({
  leading,
  title,
  subtitle,
  label,
  tint,
  isSelected,
  isNested = false,
  onPress,
}: PickerRowProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-selected={isSelected}
    aria-pressed={isSelected}
    onPress={onPress}
    style={({ pressed }) => [
      styles.row,
      isNested && styles.nested,
      isSelected && { backgroundColor: withAlpha(tint, 0.14) },
      pressed && styles.pressed,
    ]}
  >
    {leading}
    <View style={styles.texts}>
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      <Text variant="caption" tone="faint" numberOfLines={1}>
        {subtitle}
      </Text>
    </View>
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 66,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.lg,
  },
  nested: { minHeight: 58 },
  pressed: { opacity: 0.8 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontWeight: font.weight.medium },
});
