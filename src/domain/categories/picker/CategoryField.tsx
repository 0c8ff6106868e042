/*
 * Shows the chosen category as a row that opens a sheet to pick another. The parent owns the
 * value: a choice goes from the sheet straight to onChange and comes back as `value`, while the
 * field itself keeps just whether the sheet is open. The name and the tile are looked up in
 * `categories`, so they follow that list when it changes.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Shapes from 'lucide-react-native/icons/shapes';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsReadOnly } from '@/core/permissions/accessLevels';
import { productInitial, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';
import type { Category } from '../types';
import { CategoryPickerSheet } from './CategoryPickerSheet';

/**
 * Without a label nothing is drawn above the row, but screen readers still hear 'Categoría' before
 * the name, as in 'Categoría: Bebidas'.
 */
type CategoryFieldProps = {
  label?: string;
  value: string | null;
  categories: readonly Category[];
  onChange: (id: string | null) => void;
  /** What stands for no category. */
  allLabel?: string;
  allSubtitle?: string;
};

export function CategoryField({
  label,
  value,
  categories,
  onChange,
  allLabel = 'Sin categoría',
  allSubtitle = 'Quitar la categoría',
}: CategoryFieldProps) {
  const appColor = useAppColor();
  // Disables the row, whose press is what opens the sheet, so nobody can choose anything while
  // access is read-only.
  const isReadOnly = useIsReadOnly();
  const [isOpen, setOpen] = useState(false);
  // Undefined for null and also for an id that the list doesn't hold. Both show allLabel in the
  // faint tone, though the sheet still receives the id itself.
  const chosen = categories.find(({ id }) => id === value);
  const text = chosen?.name ?? allLabel;
  return (
    <View style={styles.group}>
      {label ? (
        <Text variant="label" tone="muted" style={styles.label}>
          {label}
        </Text>
      ) : null}
      <Pressable
        role="button"
        aria-label={`${label ?? 'Categoría'}: ${text}`}
        aria-disabled={isReadOnly}
        disabled={isReadOnly}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [
          styles.field,
          pressed && styles.pressed,
          isReadOnly && styles.disabled,
        ]}
      >
        <Tile category={chosen} appColor={appColor} />
        <Text tone={chosen ? 'default' : 'faint'} numberOfLines={1} style={styles.name}>
          {text}
        </Text>
        <ChevronRight size={18} color={colors.textFaint} />
      </Pressable>
      <CategoryPickerSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        categories={categories}
        activeId={value}
        color={appColor}
        allLabel={allLabel}
        allSubtitle={allSubtitle}
        onSelect={onChange}
      />
    </View>
  );
}

/**
 * Takes the icon first, then the image; an empty address counts as none. The fallback shows the
 * initial of the category, or shapes where none is chosen. A colour that doesn't start with '#',
 * or a missing one, gives way to the app's. The initial ignores the font scale of the device,
 * because the tile stays 30 points wide.
 */
function Tile({ category, appColor }: { category: Category | undefined; appColor: string }) {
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

/**
 * The picture and its fallback share `tile`, so the name stays in place whichever is shown. The
 * row has a least height rather than a fixed one, and can grow with larger text.
 */
const styles = StyleSheet.create({
  group: { gap: space.xs },
  label: { marginLeft: 2 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 52,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  pressed: { backgroundColor: colors.fieldFocus },
  disabled: { opacity: 0.5 },
  tile: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  initial: { fontSize: font.size.sm, fontWeight: font.weight.bold },
  name: { flex: 1 },
});
