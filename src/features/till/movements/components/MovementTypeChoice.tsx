/*
 * A row of equally wide buttons that act as a radio group for the type of a movement. It holds no
 * choice of its own: the parent passes the chosen value and gets the pressed one back through
 * onChange, and nothing changes on screen until it passes a new value.
 */
import { StyleSheet, View } from 'react-native';
import type { CashMovementType } from '@/domain/open-till/types';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

/**
 * The parent sets wording, colour and icon for each option, so two forms can name the same type
 * differently. The value also serves as key and must occur once per list.
 */
type TypeOption = {
  value: CashMovementType;
  label: string;
  color: string;
  icon?: Icon;
  disabled?: boolean;
};

type MovementTypeChoiceProps = {
  value: CashMovementType;
  options: readonly TypeOption[];
  onChange: (type: CashMovementType) => void;
};

/**
 * If the value matches none of the options, no button is marked as chosen.
 */
export function MovementTypeChoice({ value, options, onChange }: MovementTypeChoiceProps) {
  return (
    <View role="radiogroup" aria-label="Tipo de movimiento" style={styles.group}>
      {options.map((option) => (
        <TypeButton
          key={option.value}
          {...option}
          isChosen={option.value === value}
          onPress={() => onChange(option.value)}
        />
      ))}
    </View>
  );
}

type TypeButtonProps = Omit<TypeOption, 'value'> & { isChosen: boolean; onPress: () => void };

/**
 * A disabled option can still be the chosen one: it then keeps its full colour, only faded, and
 * takes no presses.
 */
function TypeButton({ label, color, icon: Glyph, disabled, isChosen, onPress }: TypeButtonProps) {
  // The chosen button is filled with its colour and needs a contrasting text; the others carry
  // their colour in text and icon over a 12 % tint of it.
  const content = isChosen ? colors.onAccent : color;
  return (
    <Pressable
      role="radio"
      aria-label={label}
      aria-checked={isChosen}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.option,
        { backgroundColor: isChosen ? color : withAlpha(color, 0.12) },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {Glyph ? <Glyph size={18} color={content} /> : null}
      <Text numberOfLines={1} style={[styles.label, { color: content }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * The pressed and disabled styles only change the opacity, and disabled comes later in the list,
 * so it wins if both apply.
 */
const styles = StyleSheet.create({
  group: { flexDirection: 'row', gap: space.sm },
  option: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
  },
  label: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.8 },
  disabled: { opacity: 0.4 },
});
