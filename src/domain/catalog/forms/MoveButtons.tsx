/*
 * Draws the up and down arrows of a row, which report a direction and leave the reordering to the
 * caller.
 */
import ArrowDown from 'lucide-react-native/icons/arrow-down';
import ArrowUp from 'lucide-react-native/icons/arrow-up';
import { StyleSheet } from 'react-native';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius } from '@/ui/tokens';

type MoveButtonsProps = {
  /** What is moved. */
  label: string;
  /**
   * The first row can't go up and the last can't go down; a list of one has both arrows disabled.
   */
  isFirst: boolean;
  isLast: boolean;
  /**
   * Gets -1 for up and 1 for down, to be added to the row's position.
   */
  onMove: (delta: 1 | -1) => void;
};

export const MoveButtons = ({ label, isFirst, isLast, onMove }: MoveButtonsProps) => (
  <>
    <Arrow icon={ArrowUp} label={`Subir ${label}`} disabled={isFirst} onPress={() => onMove(-1)} />
    <Arrow icon={ArrowDown} label={`Bajar ${label}`} disabled={isLast} onPress={() => onMove(1)} />
  </>
);

type ArrowProps = { icon: Icon; label: string; disabled: boolean; onPress: () => void };

/**
 * The label names the row, as in "Subir Grande", so that arrows which look alike can be told apart
 * by a screen reader.
 */
const Arrow = ({ icon: Glyph, label, disabled, onPress }: ArrowProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.arrow, pressed && styles.pressed, disabled && styles.dimmed]}
  >
    <Glyph size={20} color={colors.text} />
  </Pressable>
);

const styles = StyleSheet.create({
  arrow: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  pressed: { backgroundColor: colors.fieldFocus },
  dimmed: { opacity: 0.25 },
});
