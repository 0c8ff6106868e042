/*
 * Renders one item of a combo as a row: a box, the name with its quantity, and a short caption.
 * With `onToggle` the whole row is a checkbox, without it a plain row with a faint box. While the
 * item is on, the picker for its variant stands below and hands the pick to the chooser. Nothing
 * is stored here: `isOn` comes from the parent and the variant from `chooser.choices`, so a tap
 * shows only once new props arrive.
 */
import Check from 'lucide-react-native/icons/check';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { BundleItem } from '@/domain/catalog/products/types';
import { Select, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import { componentName } from '../combo';
import type { ComboChooser } from '../useComboChoices';

type ComboComponentProps = {
  item: BundleItem;
  chooser: ComboChooser;
  isOn: boolean;
  /** Missing for what always comes along. */
  onToggle?: () => void;
  isTinted?: boolean;
  isStruck?: boolean;
  aside?: string;
};

/** A component of a combo with its check box, and the choice of its variant while it is taken. */
export function ComboComponent({
  item,
  chooser,
  isOn,
  onToggle,
  isTinted = false,
  isStruck = false,
  aside,
}: ComboComponentProps) {
  const appColor = useAppColor();
  const { quantity } = item;
  // Sold out wins over `aside`: a part marked "opcional" that has run out shows just "Agotado".
  // The row can still be toggled, as nothing here disables it.
  const isSoldOut = chooser.isSoldOut(item);
  // Built once for both branches below, so that a fixed row and a pressable one look alike. A
  // quantity of 2 puts "2× " before the name, a quantity of 1 puts nothing.
  const content = (
    <>
      <Box isOn={isOn} color={onToggle ? appColor : colors.textFaint} />
      <Text style={[styles.name, isTinted && { color: appColor }, isStruck && styles.struck]}>
        {quantity > 1 ? `${quantity}× ` : ''}
        {componentName(item)}
      </Text>
      {isSoldOut || aside ? (
        <Text variant="caption" tone={isSoldOut ? 'danger' : 'faint'}>
          {isSoldOut ? 'Agotado' : aside}
        </Text>
      ) : null}
    </>
  );
  return (
    <View style={isTinted && { backgroundColor: withAlpha(appColor, 0.1) }}>
      {onToggle ? (
        <Toggle isOn={isOn} onPress={onToggle}>
          {content}
        </Toggle>
      ) : (
        <View style={styles.row}>{content}</View>
      )}
      {isOn ? <VariantPicker item={item} chooser={chooser} /> : null}
    </View>
  );
}

type ToggleProps = { isOn: boolean; onPress: () => void; children: ReactNode };

const Toggle = ({ isOn, onPress, children }: ToggleProps) => (
  <Pressable
    role="checkbox"
    aria-checked={isOn}
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    {children}
  </Pressable>
);

/**
 * Hidden from screen readers, because the state is already told by `aria-checked` on the row
 * around it.
 */
const Box = ({ isOn, color }: { isOn: boolean; color: string }) => (
  <View aria-hidden style={[styles.box, isOn && { borderColor: color, backgroundColor: color }]}>
    {isOn ? <Check size={14} strokeWidth={3} color={colors.onAccent} /> : null}
  </View>
);

function VariantPicker({ item, chooser }: Pick<ComboComponentProps, 'item' | 'chooser'>) {
  const variants = chooser.variantsOf(item) ?? [];
  // No entry means that nothing is chosen yet. One variant and no choice shows the picker, one
  // variant with a choice hides it, two show it either way, and an empty list never does.
  const chosen = chooser.choices.variants[item.id];
  // The only one is no choice, unless another was ordered that is sold no more.
  if (variants.length < (chosen ? 2 : 1)) return null;
  return (
    <View role="group" aria-label={componentName(item)} style={styles.picker}>
      <Select
        value={chosen?.id}
        options={variants.map(({ id, name }) => ({ value: id, label: name }))}
        placeholder="Elegí variante"
        onChange={(variantId) => {
          // The select reports only an id while `setVariant` takes the whole variant, so it is
          // looked up again. An id that is not in the list changes nothing.
          const variant = variants.find(({ id }) => id === variantId);
          if (variant) chooser.setVariant(item.id, variant);
        }}
      />
    </View>
  );
}

/**
 * The left padding of `picker` covers the padding of the row, the box of 22 and the gap, so it has
 * to change along with them.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: 6,
    outlineOffset: -3,
  },
  pressed: { opacity: 0.7 },
  name: { flex: 1, fontWeight: font.weight.medium },
  struck: { color: colors.textFaint, textDecorationLine: 'line-through' },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    borderWidth: 1.5,
    borderColor: colors.textFaint,
  },
  // Under the name.
  picker: { paddingLeft: 46, paddingRight: space.md, paddingBottom: space.md },
});
