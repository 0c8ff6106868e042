/*
 * Lets the user choose a category or none and, if allowed, create a missing one on the way. The
 * field opens the picker sheet; asking there for a new category closes the picker and opens the
 * category form with the name handed over. A category created this way is chosen at once through
 * onChange, but only if it is active. The choice itself belongs to the caller; the state here is
 * just which sheet is open and the name for the form.
 */
import Shapes from 'lucide-react-native/icons/shapes';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { productInitial, Text, useAppColor } from '@/ui';
import { PickerField } from '@/ui/select/PickerField';
import { font, radius, withAlpha } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';
import { CategoryFormSheet } from '../form/CategoryFormSheet';
import type { Category } from '../types';
import { CategoryPickerSheet } from './CategoryPickerSheet';

type CategoryFieldProps = {
  label?: string;
  value: string | null;
  categories: readonly Category[];
  onChange: (id: string | null) => void;
  /** What stands for no category. */
  allLabel?: string;
  allSubtitle?: string;
  /**
   * Without it the picker gets no onCreate and so offers no creation.
   */
  canCreate?: boolean;
};

export function CategoryField({
  label,
  value,
  categories,
  onChange,
  allLabel = 'Sin categoría',
  allSubtitle = 'Quitar la categoría',
  canCreate = false,
}: CategoryFieldProps) {
  const appColor = useAppColor();
  const [isOpen, setOpen] = useState(false);
  // Null means that the form is closed. An empty name still opens it, which is why the check below
  // compares with null.
  const [newName, setNewName] = useState<string | null>(null);
  // An id that isn't in `categories` looks like no category and shows allLabel, though `value`
  // stays as it is.
  const chosen = categories.find(({ id }) => id === value);
  return (
    <>
      <PickerField
        label={label}
        name={label ?? 'Categoría'}
        text={chosen?.name ?? allLabel}
        isEmpty={!chosen}
        tile={<Tile category={chosen} appColor={appColor} />}
        onPress={() => setOpen(true)}
      />
      <CategoryPickerSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        categories={categories}
        activeId={value}
        color={appColor}
        allLabel={allLabel}
        allSubtitle={allSubtitle}
        onSelect={onChange}
        onCreate={
          canCreate
            ? (name) => {
                setOpen(false);
                setNewName(name);
              }
            : undefined
        }
      />
      {newName === null ? null : (
        <CategoryFormSheet
          name={newName}
          categories={categories}
          onClose={() => setNewName(null)}
          onCreated={({ id, isActive }) => isActive && onChange(id)}
        />
      )}
    </>
  );
}

function Tile({ category, appColor }: { category: Category | undefined; appColor: string }) {
  // A missing colour, or one that doesn't start with '#', gives way to the app's. The result tints
  // both the letter or icon and, faintly, the ground behind it.
  const color = category?.color?.startsWith('#') ? category.color : appColor;
  return (
    <Picture
      url={cldSquare(category?.iconUrl || category?.imageUrl, 64)}
      style={styles.tile}
      fallback={
        <View aria-hidden style={[styles.tile, { backgroundColor: withAlpha(color, 0.16) }]}>
          {category ? (
            <Text maxFontSizeMultiplier={1} style={[styles.initial, { color }]}>
              {productInitial(category.name)}
            </Text>
          ) : (
            <Shapes size={16} color={color} />
          )}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  tile: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  initial: { fontSize: font.size.sm, fontWeight: font.weight.bold },
});
