/*
 * Draws one pressable line of the additional options: icon, label, value and a chevron. It holds
 * no state, and the caller gives the value as finished text.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet } from 'react-native';
import { Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';

type OptionRowProps = {
  icon: Icon;
  label: string;
  value: string;
  onPress: () => void;
  disabled?: boolean;
};

/**
 * The label and the value are read out as one phrase, such as "Fidelización, − $1.000". The icon
 * is renamed because JSX needs a capitalised name for a component.
 */
export const OptionRow = ({
  icon: Glyph,
  label,
  value,
  onPress,
  disabled = false,
}: OptionRowProps) => (
  <Pressable
    role="button"
    aria-label={`${label}, ${value}`}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed, disabled && styles.disabled]}
  >
    <Glyph size={20} color={colors.textMuted} />
    <Text numberOfLines={1} style={styles.label}>
      {label}
    </Text>
    <Text numberOfLines={1} tone="muted" style={[styles.value, tabularNums]}>
      {value}
    </Text>
    <ChevronRight size={18} color={colors.textFaint} />
  </Pressable>
);

/**
 * The negative offset draws the focus outline inside the row. The label takes the free width, and
 * the value may shrink when both are long.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.sm,
    outlineOffset: -2,
  },
  label: { flex: 1, fontWeight: font.weight.medium },
  value: { flexShrink: 1 },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.45 },
});
