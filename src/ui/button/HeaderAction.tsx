/*
 * Draws a round icon button with one of two faces: a circle filled with the app colour for
 * `primary`, or a glass one whose icon colour follows `isOn`. The owner holds the on and off
 * state; a press only calls `onPress`.
 */
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { Glass } from '../state/Glass';
import { colors } from '../tokens';

type HeaderActionProps = {
  icon: Icon;
  label: string;
  onPress: () => void;
  /**
   * The icon is then white whatever `isOn` says, though the state is still told to screen readers.
   */
  primary?: boolean;
  /** Given for what is switched on and off. */
  isOn?: boolean;
};

export function HeaderAction({
  icon: Glyph,
  label,
  onPress,
  primary = false,
  isOn,
}: HeaderActionProps) {
  const appColor = useAppColor();
  // Undefined is not the same as false: a plain action gets the full text colour, a switch that is
  // off the muted one.
  const offColor = isOn === undefined ? colors.text : colors.textMuted;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={isOn}
      aria-pressed={isOn}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      {primary ? (
        <View style={[styles.face, { backgroundColor: appColor }]}>
          <Glyph size={24} color="#FFFFFF" strokeWidth={2.4} />
        </View>
      ) : (
        <Glass interactive style={styles.face}>
          <Glyph size={22} color={isOn ? appColor : offColor} />
        </Glass>
      )}
    </Pressable>
  );
}

/**
 * A radius of 21 is half of 42, which makes the face a circle.
 */
const styles = StyleSheet.create({
  // Gives the ring of the keyboard focus its shape.
  button: { borderRadius: 21 },
  pressed: { opacity: 0.8 },
  face: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
    overflow: 'hidden',
  },
});
