/*
 * Lays out the row of menus, the row of categories and the notice about a catalogue that was not
 * loaded in full, above the product grid. It keeps no state: what is selected comes in through the
 * props, and a tap goes back out through the callbacks to whoever owns the filter. When there is
 * neither a row to show nor one to wait for, it renders nothing and takes up no room.
 */
import { StyleSheet, View } from 'react-native';
import type { Category } from '@/domain/catalog/categories/types';
import { Text } from '@/ui';
import { colors, radius, space, withAlpha } from '@/ui/tokens';
import { MENU_CHIPS_HEIGHT, MenuChips } from './MenuChips';
import { GRID_CONTENT_PAD } from './productGridColumns';
import { TerminalCategoryChips } from './TerminalCategoryChips';
import type { MenuChipItem } from './useMenuFilter';

type CatalogTopSlotProps = {
  showChips: boolean;
  categories: readonly Category[];
  categoryId: string | null;
  color: string;
  onSelectCategory: (id: string | null) => void;
  /**
   * Goes to the category chips alone, which also have to do without it.
   */
  onOpenPicker?: () => void;
  listTruncated: boolean;
  /** Their room is kept, so that the products below stay where they are. */
  hasMenusToCome: boolean;
  isMenuMarkLate: boolean;
  menuChips: readonly MenuChipItem[];
  selectedMenuId: string | null;
  activeMenuId: string | null;
  onSelectMenu: (id: string | null) => void;
};

/** What narrows the products, above them. */
export function CatalogTopSlot({
  showChips,
  categories,
  categoryId,
  color,
  onSelectCategory,
  onOpenPicker,
  listTruncated,
  hasMenusToCome,
  isMenuMarkLate,
  menuChips,
  selectedMenuId,
  activeMenuId,
  onSelectMenu,
}: CatalogTopSlotProps) {
  // One menu leaves nothing to choose between, so its chip is not shown. While menus are still to
  // come, the empty row goes before the chips, even if there are several already.
  const hasMenus = menuChips.length > 1;
  if (!showChips && !hasMenus && !hasMenusToCome) return null;
  return (
    <>
      <View style={styles.chips}>
        {hasMenusToCome ? (
          <View style={styles.menusToCome} />
        ) : hasMenus ? (
          <MenuChips
            chips={menuChips}
            isMarkLate={isMenuMarkLate}
            selectedId={selectedMenuId}
            activeMenuId={activeMenuId}
            color={color}
            onSelect={onSelectMenu}
            edgeInset={GRID_CONTENT_PAD}
          />
        ) : null}
        {showChips ? (
          <TerminalCategoryChips
            categories={categories}
            activeId={categoryId}
            color={color}
            onSelect={onSelectCategory}
            onOpenPicker={onOpenPicker}
          />
        ) : null}
      </View>
      {listTruncated ? (
        <View style={styles.notice}>
          <Text variant="caption" style={styles.noticeText}>
            Catálogo muy grande: no se cargó completo. Si no encontrás un producto, buscalo desde
            Catálogo.
          </Text>
        </View>
      ) : null}
    </>
  );
}

/**
 * The chips' negative margin cancels the padding of the grid around them, so both have to use the
 * same constant. The notice has no such margin and lines up with the products. The waiting row has
 * the height of the real one, which keeps the grid from jumping when the menus arrive.
 */
const styles = StyleSheet.create({
  // From edge to edge of the products' area.
  chips: { marginHorizontal: -GRID_CONTENT_PAD, marginBottom: space.sm },
  menusToCome: { height: MENU_CHIPS_HEIGHT },
  notice: {
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: withAlpha(colors.warning, 0.35),
  },
  noticeText: { color: colors.warning },
});
