/*
 * Draws one selectable part of a split that is still being drawn, with its badge, label, total and
 * item count. The chip holds no state: the part says whether it is active, and taps go back to the
 * caller through callbacks.
 */
import X from 'lucide-react-native/icons/x';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Text, tabularNums } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import { partColor } from '../partLooks';
import type { DrawnPart } from '../useSplitDrawing';
import { PartBadge } from './PartBadge';

type PartChipProps = {
  part: DrawnPart;
  onChoose: () => void;
  /**
   * Leaving this out makes the part permanent for the user: both the long press and the separate
   * remove button depend on it.
   */
  onRemove?: () => void;
  /**
   * Sits on the outer View, so the measured box covers the remove button as well as the choice.
   */
  onLayout: (event: LayoutChangeEvent) => void;
};

export function PartChip({ part, onChoose, onRemove, onLayout }: PartChipProps) {
  const { label, index, isActive, itemCount } = part;
  // The active background appends 24 to this string as an alpha pair, about 14% opacity (36 of
  // 255), so the colour has to be a six-digit hex value.
  const color = partColor(index);
  // Formatted once, so the spoken label and the visible figures agree.
  const total = formatCLP(part.total);
  return (
    <View
      onLayout={onLayout}
      style={[styles.chip, isActive && { backgroundColor: `${color}24`, borderColor: color }]}
    >
      <Pressable
        role="radio"
        aria-checked={isActive}
        aria-label={`${label}, ${total}, ${itemCount} ${itemCount === 1 ? 'ítem' : 'ítems'}`}
        accessibilityHint={
          isActive ? undefined : 'Tocá para que los ítems que elijas vayan a esta parte'
        }
        onPress={onChoose}
        onLongPress={onRemove}
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
      >
        <PartBadge index={index} />
        <View>
          <Text variant="caption" style={isActive && styles.strong}>
            {label}
          </Text>
          <Text
            variant="caption"
            tone="muted"
            style={[styles.figures, tabularNums, itemCount === 0 && styles.warning]}
          >
            {`${total} · ${itemCount}`}
          </Text>
        </View>
      </Pressable>
      {onRemove ? (
        <Pressable
          role="button"
          aria-label={`Quitar ${label}`}
          accessibilityHint="Sus ítems vuelven a quedar sin asignar"
          onPress={onRemove}
          style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
        >
          <X size={16} color={isActive ? color : colors.textMuted} />
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * The negative margin of remove equals the right padding of choice, so the 44-wide button overlaps
 * only empty padding and not the text. Change the two together.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 54,
    paddingLeft: 10,
    paddingRight: space.md,
    borderRadius: radius.md,
    outlineOffset: -3,
  },
  figures: { fontSize: font.size.xs },
  strong: { fontWeight: font.weight.bold },
  warning: { color: colors.warning },
  remove: {
    width: 44,
    marginLeft: -space.md,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    outlineOffset: -3,
  },
  pressed: { opacity: 0.7 },
});
