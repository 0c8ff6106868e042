/*
 * Draws a bar of category chips that starts with one for everything and, where the caller gives
 * onOpenPicker, ends in a divider and a button that calls it. Which chip is active is the caller's
 * to hold: activeId comes in, onSelect is handed on to the chips as it came, and null stands for
 * all in both.
 */
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import ListFilter from 'lucide-react-native/icons/list-filter';
import Tag from 'lucide-react-native/icons/tag';
import { StyleSheet, View } from 'react-native';
import type { Category } from '@/domain/catalog/categories/types';
import { ColorFilterChips, productColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, space } from '@/ui/tokens';
import { cldSquare } from '@/ui/visuals/pictureUrl';

type TerminalCategoryChipsProps = {
  categories: readonly Category[];
  /** Null for all. */
  activeId: string | null;
  color: string;
  onSelect: (id: string | null) => void;
  /**
   * Without it there is neither divider nor button, and the chips end with edgeInset instead of
   * space.sm, as nothing stands beside them.
   */
  onOpenPicker?: () => void;
  edgeInset?: number;
};

export function TerminalCategoryChips({
  categories,
  activeId,
  color,
  onSelect,
  onOpenPicker,
  edgeInset = 16,
}: TerminalCategoryChipsProps) {
  // `||` passes over an empty iconUrl as well as a null one, so that the category's imageUrl still
  // gets its turn.
  const chips = categories.map(({ id, name, color: own, iconUrl, imageUrl }) => ({
    id,
    label: name,
    color: productColor(name, own),
    icon: Tag,
    uri: cldSquare(iconUrl || imageUrl, 40),
  }));
  return (
    <View style={styles.bar}>
      <View style={styles.chips}>
        <ColorFilterChips
          items={[{ id: null, label: 'Todos', color, icon: LayoutGrid }, ...chips]}
          activeId={activeId}
          onSelect={onSelect}
          edgeInset={edgeInset}
          endInset={onOpenPicker ? space.sm : edgeInset}
        />
      </View>
      {onOpenPicker ? (
        <>
          <View style={styles.divider} />
          <Pressable
            role="button"
            aria-label="Ver todas las categorías"
            onPress={onOpenPicker}
            style={({ pressed }) => [
              styles.picker,
              { marginRight: edgeInset },
              pressed && styles.pressed,
            ]}
          >
            <ListFilter size={20} color={colors.textMuted} />
          </Pressable>
        </>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { height: 56, flexDirection: 'row', alignItems: 'center' },
  chips: { flex: 1, minWidth: 0 },
  divider: { width: 1, height: 24, backgroundColor: colors.border },
  picker: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  pressed: { opacity: 0.7 },
});
