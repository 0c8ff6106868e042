/*
 * Draws one selectable row with something leading, a title and a subtitle. A selected row gets a
 * background in a light shade of its tint, and with hasTick also a bold, tinted title and a tick.
 * The row doesn't remember being selected; it follows isSelected.
 */
import Check from 'lucide-react-native/icons/check';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { font, radius, space, withAlpha } from '../tokens';

type PickerRowProps = {
  leading: ReactNode;
  title: string;
  /** A text, or what stands in its place. */
  subtitle: ReactNode;
  /**
   * For screen readers, in place of the title. The subtitle isn't part of it unless the caller
   * puts it in.
   */
  label?: string;
  /** "#RRGGBB" */
  tint: string;
  isSelected: boolean;
  /** Ticks the selected row: needed where all rows have the same colour. */
  hasTick?: boolean;
  /**
   * Makes the row a little lower, 58 instead of 66; it doesn't indent it.
   */
  isNested?: boolean;
  onPress: () => void;
};

/** One choice of a `PickerSheet`. */
export const PickerRow = ({
  leading,
  title,
  subtitle,
  label = title,
  tint,
  isSelected,
  hasTick = false,
  isNested = false,
  onPress,
}: PickerRowProps) => {
  // Both are needed: hasTick alone draws nothing on the rows that aren't selected.
  const isTicked = hasTick && isSelected;
  // A string subtitle is styled and cut to one line here, while any other node is drawn untouched.
  return (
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
        <Text
          numberOfLines={1}
          style={[styles.title, isTicked && [styles.ticked, { color: tint }]]}
        >
          {title}
        </Text>
        {typeof subtitle === 'string' ? (
          <Text variant="caption" tone="faint" numberOfLines={1}>
            {subtitle}
          </Text>
        ) : (
          subtitle
        )}
      </View>
      {isTicked ? <Check size={20} color={tint} /> : null}
    </Pressable>
  );
};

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
  ticked: { fontWeight: font.weight.bold },
});
