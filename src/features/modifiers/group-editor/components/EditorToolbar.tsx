/*
 * Draws the bar above a group's options: the count on the left and, for those who may edit, the
 * buttons for sorting and for the group's own settings. It keeps no state. The sorting mode
 * belongs to the parent, which gets the wanted value through `onSort` and passes it back as
 * `isSorting`.
 */
import { StyleSheet, View } from 'react-native';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';
import { Text, tabularNums } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { Pressable } from '@/ui/motion/Pressable';
import { font, radius, space } from '@/ui/tokens';
import { optionsCountText } from '../optionsCountText';

type EditorToolbarProps = {
  /** Missing until they have loaded. */
  options?: readonly ModifierOption[];
  canEdit: boolean;
  isSorting: boolean;
  /**
   * Receives the mode to switch to, not a bare signal to toggle.
   */
  onSort: (isSorting: boolean) => void;
  onEditGroup: () => void;
};

/**
 * The count's text element is rendered even before the options load, because it fills the free
 * width and keeps the buttons at the right edge. An empty list still counts as loaded and gets its
 * own text. Sorting is offered from two options on, as one has nowhere to go.
 */
export const EditorToolbar = ({
  options,
  canEdit,
  isSorting,
  onSort,
  onEditGroup,
}: EditorToolbarProps) => (
  <View style={styles.bar}>
    <Text variant="caption" tone="muted" numberOfLines={1} style={[styles.count, tabularNums]}>
      {options && optionsCountText(options)}
    </Text>
    {canEdit && options && options.length > 1 ? (
      <BarButton
        title={isSorting ? 'Listo' : 'Ordenar'}
        label={isSorting ? 'Terminar de ordenar' : 'Ordenar opciones'}
        onPress={() => onSort(!isSorting)}
      />
    ) : null}
    {canEdit ? (
      <BarButton title="Nombre y ajustes" label="Editar grupo" onPress={onEditGroup} />
    ) : null}
  </View>
);

/**
 * `title` is the short text on screen, and `label` the fuller one that a screen reader speaks,
 * such as "Listo" and "Terminar de ordenar".
 */
type BarButtonProps = { title: string; label: string; onPress: () => void };

function BarButton({ title, label, onPress }: BarButtonProps) {
  const { accent } = useAppControlColors();
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Text variant="caption" style={[styles.title, { color: accent }]}>
        {title}
      </Text>
    </Pressable>
  );
}

/**
 * The minimum height gives the small caption a target that is easy to touch.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  count: { flex: 1 },
  button: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.sm,
    borderRadius: radius.sm,
  },
  pressed: { opacity: 0.6 },
  title: { fontWeight: font.weight.medium },
});
