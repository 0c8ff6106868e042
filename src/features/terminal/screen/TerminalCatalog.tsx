/*
 * Shows the products either as an accordion of categories or as a grid with chips on top. The
 * accordion appears only when browsing by category with nothing typed in the shell's search; as
 * soon as there is a search, the grid takes over. Loading and failure are worked out once, as
 * `rest`, and go to whichever of the two is shown.
 */
import type { Product } from '@/domain/catalog/products/types';
import { useShellStore } from '@/shell/shellStore';
import { CatalogTopSlot } from '../catalog/CatalogTopSlot';
import { CategoryAccordion } from '../catalog/CategoryAccordion';
import { ProductGrid } from '../catalog/ProductGrid';
import { ProductListSkeleton } from '../catalog/ProductListSkeleton';
import { ProductsFailed } from '../catalog/ProductsFailed';
import type { TerminalCatalogState } from './useTerminalCatalog';

type TerminalCatalogProps = {
  catalog: TerminalCatalogState;
  color: string;
  /** What floats over the top. */
  topInset: number;
  onSelect: (product: Product) => void;
  onLongPress: (product: Product) => void;
};

export function TerminalCatalog({
  catalog: { products, menu, browsing, selectCategory, selectMenu },
  color,
  topInset,
  onSelect,
  onLongPress,
}: TerminalCatalogProps) {
  // Spaces alone are no search. The selector gives a boolean, so typing further letters doesn't
  // render this again.
  const isSearching = useShellStore((shell) => shell.searchQuery.trim() !== '');
  const rest = products.isLoading ? (
    <ProductListSkeleton />
  ) : products.isError ? (
    <ProductsFailed error={products.error} onRetry={() => void products.refetch()} />
  ) : null;
  // True already while categories are on their way, before there are any chips to show.
  const showChips = browsing.showChips || products.hasCategoriesToCome;
  // What is searched for is found among the products.
  if (browsing.browse === 'categories' && !isSearching) {
    return (
      <CategoryAccordion
        categories={products.categories}
        products={browsing.menuScoped}
        rest={rest}
        topInset={topInset}
        onSelectProduct={onSelect}
        availability={products.availability}
      />
    );
  }
  // `list` is what browsing leaves over, whereas `hasProducts` looks at the whole list, so a
  // filter without results differs from a shop without products. `arrived` joins the loading
  // flags, the menu and the chips into one string, which changes as soon as one of them does.
  return (
    <ProductGrid
      list={browsing.list}
      hasProducts={products.list.length > 0}
      rest={rest}
      onSelect={onSelect}
      onLongPressProduct={onLongPress}
      view={browsing.view}
      topInset={topInset}
      availability={products.availability}
      filterKey={browsing.filterKey}
      filtered={browsing.isFiltered}
      arrived={[products.isLoading, menu.isLoading, menu.activeMenuId, showChips].join()}
      topSlot={
        <CatalogTopSlot
          showChips={showChips}
          categories={products.categories}
          categoryId={browsing.categoryId}
          color={color}
          onSelectCategory={selectCategory}
          onOpenPicker={() => browsing.setCategoryPickerOpen(true)}
          listTruncated={products.listTruncated}
          hasMenusToCome={menu.isLoading}
          isMenuMarkLate={menu.isMarkLate}
          menuChips={menu.menuChips}
          selectedMenuId={menu.selectedMenuId}
          activeMenuId={menu.activeMenuId}
          onSelectMenu={selectMenu}
        />
      }
    />
  );
}
