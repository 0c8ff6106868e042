/*
 * A text button whose colour comes from the caller, shared by the delivery rows and the retry line
 * of a list.
 */
import { StyleSheet } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { font } from '@/ui/tokens';

type RowActionProps = { label: string; color: string; onPress: () => void; disabled?: boolean };

/** A button of a row, without a frame: two of them fit beside its texts. */
export const RowAction = ({ label, color, onPress, disabled = false }: RowActionProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    disabled={disabled}
    hitSlop={8}
    onPress={onPress}
    style={({ pressed }) => [styles.action, pressed && styles.pressed, disabled && styles.disabled]}
  >
    <Text variant="caption" style={[styles.label, { color }]}>
      {label}
    </Text>
  </Pressable>
);

/**
 * The action is at least 44 high, and hitSlop asks for 8 more on each side, 60 in all. The
 * disabled opacity is applied last, so it wins over the pressed one.
 */
const styles = StyleSheet.create({
  action: { minHeight: 44, justifyContent: 'center' },
  label: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.6 },
  disabled: { opacity: 0.4 },
});
