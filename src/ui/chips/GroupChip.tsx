import { memo } from 'react';
import { type LayoutRectangle, StyleSheet, View } from 'react-native';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Text } from '../text/Text';
import { space } from '../tokens';
import type { ChipLook } from './chipLooks';
import { innerFocusRing } from './innerFocusRing';

type GroupChipProps<Value extends string> = {
  value: Value;
  label: string;
  icon?: Icon;
  isChosen: boolean;
  disabled: boolean;
  look: ChipLook;
  width?: number;
  /** Never wider than its group. */
  isBounded: boolean;
  onChoose: (value: Value) => void;
  /** Told where the chip stands in its row. */
  onPlace?: (place: LayoutRectangle) => void;
};

function Chip<Value extends string>({
  value,
  label,
  icon: Glyph,
  isChosen,
  disabled,
  look,
  width,
  isBounded,
  onChoose,
  onPlace,
}: GroupChipProps<Value>) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={isChosen}
      aria-pressed={isChosen}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => onChoose(value)}
      onLayout={onPlace && (({ nativeEvent }) => onPlace(nativeEvent.layout))}
      style={({ pressed }) => [
        styles.chip,
        look.box,
        { width, minWidth: width ?? smallestWidth(label) },
        // Where there isn't room for all, the longest label gives way and the short ones stay whole.
        { flexShrink: label.length ** 6 },
        isBounded && styles.bounded,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {Glyph ? (
        <View aria-hidden>
          <Glyph size={17} color={look.color} />
        </View>
      ) : null}
      <Text
        variant="caption"
        numberOfLines={1}
        style={[styles.label, { color: look.color, fontWeight: look.fontWeight }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

/** Leaves a long label its first letters. */
const smallestWidth = (label: string) => (label.length > 4 ? 72 : undefined);

/** A choice redraws the two chips that it changes and leaves the others alone. */
export const GroupChip = memo(Chip) as typeof Chip;

const styles = StyleSheet.create({
  chip: {
    ...innerFocusRing,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 44,
    paddingHorizontal: space.lg,
  },
  bounded: { maxWidth: '100%' },
  label: { flexShrink: 1 },
  pressed: { opacity: 0.8 },
  disabled: { opacity: 0.45 },
});
