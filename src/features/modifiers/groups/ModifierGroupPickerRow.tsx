/*
 * Draws a modifier group as a pressable row with its name and a summary of its options. It keeps
 * no selection of its own: the parent says whether it is selected and decides what a press does.
 * Selection shows in the background, in the name's weight and colour, and in a tick.
 */
import Check from 'lucide-react-native/icons/check';
import Layers from 'lucide-react-native/icons/layers';
import { StyleSheet, View } from 'react-native';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { IconTile, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import { ModifierOptionsSummary } from './ModifierOptionsSummary';

type ModifierGroupPickerRowProps = {
  group: ModifierGroup;
  /**
   * Also passed to the accessibility attributes, so that the state isn't told by colour and tick
   * alone.
   */
  selected: boolean;
  /** "#RRGGBB" */
  color: string;
  onPress: () => void;
};

/**
 * The styles are in order of precedence, with the pressed one last, so a selected row keeps its
 * tint and still fades under the finger.
 */
export const ModifierGroupPickerRow = ({
  group,
  selected,
  color,
  onPress,
}: ModifierGroupPickerRowProps) => (
  <Pressable
    role="button"
    aria-label={group.name}
    aria-selected={selected}
    aria-pressed={selected}
    onPress={onPress}
    style={({ pressed }) => [
      styles.row,
      selected && { backgroundColor: withAlpha(color, 0.12) },
      pressed && styles.pressed,
    ]}
  >
    <IconTile icon={Layers} tint={color} />
    <View style={styles.texts}>
      <Text style={selected ? [styles.selected, { color }] : styles.name}>{group.name}</Text>
      <ModifierOptionsSummary groupId={group.id} />
    </View>
    {selected ? <Check size={20} color={color} /> : null}
  </Pressable>
);

/**
 * The texts take the free width and may shrink, which keeps the tick at the right edge beside a
 * long name.
 */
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
  pressed: { opacity: 0.8 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.medium },
  selected: { fontWeight: font.weight.bold },
});
