/*
 * Draws one option of a group, with its name, marks and price pill, and adds controls according to
 * the handlers it gets. With `onPress` the facts become a button that opens the option, and
 * without it they are plain content. With `onMove` the move buttons stand in front. Both forms
 * render the same facts, so a reader and an editor see the same information.
 */
import Link2 from 'lucide-react-native/icons/link-2';
import Star from 'lucide-react-native/icons/star';
import { StyleSheet, View } from 'react-native';
import { MoveButtons } from '@/domain/catalog/forms/MoveButtons';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';
import { Badge, Text } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import { OptionPricePill } from '../OptionPricePill';

type OptionRowProps = {
  option: ModifierOption;
  /**
   * `isFirst` and `isLast` matter only while `onMove` is given, since they go to the move buttons
   * and nowhere else.
   */
  isFirst: boolean;
  isLast: boolean;
  /** Missing for people who may not edit. */
  onPress?: () => void;
  /** Given while the options are being put in order. */
  onMove?: (delta: 1 | -1) => void;
};

/**
 * The move buttons are a sibling of the pressable area and not inside it, so moving an option
 * doesn't also open it. Both branches use the same content style, which keeps the layout equal
 * with and without the right to edit.
 */
export const OptionRow = ({ option, isFirst, isLast, onPress, onMove }: OptionRowProps) => (
  <View style={styles.row}>
    {onMove ? (
      <MoveButtons label={option.name} isFirst={isFirst} isLast={isLast} onMove={onMove} />
    ) : null}
    {onPress ? (
      <Pressable
        role="button"
        aria-label={`Editar ${option.name}`}
        accessibilityHint="Editá el recargo, el estado o quitá la opción"
        onPress={onPress}
        style={({ pressed }) => [styles.content, pressed && styles.pressed]}
      >
        <OptionFacts option={option} />
      </Pressable>
    ) : (
      <View style={styles.content}>
        <OptionFacts option={option} />
      </View>
    )}
  </View>
);

/**
 * Returns a fragment because the parent's row style places the texts and the pill next to each
 * other. The badge, star and link icon each appear only when their field is set. An inactive
 * option has its name dimmed and also a caption, so its state doesn't depend on opacity alone.
 */
function OptionFacts({ option }: { option: ModifierOption }) {
  const { accent } = useAppControlColors();
  return (
    <>
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text style={[styles.name, !option.isActive && styles.inactive]}>{option.name}</Text>
          {option.label ? <Badge label={option.label} /> : null}
          {option.isDefault ? (
            <Star size={14} color={colors.warning} fill={colors.warning} />
          ) : null}
          {option.linkedVariantId ? <Link2 size={16} color={accent} /> : null}
        </View>
        {option.isActive ? null : (
          <Text variant="caption" tone="faint">
            Inactiva
          </Text>
        )}
      </View>
      <OptionPricePill option={option} />
    </>
  );
}

/**
 * `minWidth: 0` with `flex: 1` lets long names shrink and wrap instead of pushing the price pill
 * out of the row. The heading wraps as well, so the marks move to a next line when the name fills
 * the width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  content: {
    flex: 1,
    minWidth: 0,
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.sm,
  },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  heading: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  name: { maxWidth: '100%', fontWeight: font.weight.medium },
  inactive: { opacity: 0.5 },
});
