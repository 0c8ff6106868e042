/*
 * Shows the products as a virtual list of cards or rows, or just the placeholder while none are
 * known. `ProductGrid` makes that first choice; `Products` looks up the categories, picks the view
 * and its spacing, and returns to the top when `filterKey` changes. Products that have come are
 * shown at once, with `rest` below them as a footer. `arrived` tells SettlingRows that an answer
 * may have moved them.
 */
import { type ReactElement, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ProductStock } from '@/domain/catalog/availability/variantAvailability';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import type { Product } from '@/domain/catalog/products/types';
import { useDockClearance } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { VirtualList, type VirtualListRef } from '@/ui/list/VirtualList';
import { GridMessage } from './GridMessage';
import { PRODUCT_BUTTON } from './ProductButton';
import { GRID_CONTENT_PAD, productGridColumns } from './productGridColumns';
import { TerminalProductCard } from './TerminalProductCard';
import { TerminalProductRow } from './TerminalProductRow';
import type { CatalogView } from './useCatalogBrowseState';

type ProductGridProps = {
  list: readonly Product[];
  /** Whether any are known, also those that a filter hides. */
  hasProducts: boolean;
  /** Stands for the products that are still missing. */
  rest: ReactElement | null;
  onSelect: (product: Product) => void;
  onLongPressProduct?: (product: Product) => void;
  view: CatalogView;
  /** What floats over the top. */
  topInset: number;
  /** Scrolls with the products. */
  topSlot?: ReactElement | null;
  availability?: ReadonlyMap<string, ProductStock>;
  /** A change shows the first products again. */
  filterKey: string;
  filtered: boolean;
  /** Changes with each answer that may move the products. */
  arrived: string;
};

/**
 * `hasProducts` decides here and not the length of `list`: when a filter hides all the known
 * products, the list must still be mounted, with its `topSlot`. Without `rest` an empty list goes
 * there as well, to get its message.
 */
export function ProductGrid({ hasProducts, ...products }: ProductGridProps) {
  const { rest, topInset } = products;
  if (rest && !hasProducts) {
    return (
      <View style={[styles.fill, { paddingTop: topInset, paddingHorizontal: GRID_CONTENT_PAD }]}>
        {rest}
      </View>
    );
  }
  return <Products {...products} />;
}

function Products({
  list,
  rest,
  onSelect,
  onLongPressProduct,
  view,
  topInset,
  topSlot,
  availability,
  filterKey,
  filtered,
  arrived,
}: Omit<ProductGridProps, 'hasProducts'>) {
  const { data: categories } = useCategories();
  const dockClearance = useDockClearance();
  // The scroll below runs after mounting and then once for each new `filterKey`. Products that
  // arrive under the same key leave the position alone.
  const rows = useRef<VirtualListRef<Product>>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new filter is what brings back the top
  useEffect(() => rows.current?.scrollToOffset({ offset: 0, animated: false }), [filterKey]);

  // While the categories are still undefined the map is empty. Products are then drawn without a
  // category and take their tint from their own name until the answer comes.
  const categoryById = new Map(categories?.map((category) => [category.id, category]));
  // Cards stand 16 apart and rows 10, as a margin beneath each cell. The header's margin is 8
  // less: 8 above cards and 2 above rows.
  const [ProductView, gap] =
    view === 'card' ? [TerminalProductCard, 16] : ([TerminalProductRow, 10] as const);
  // An empty list shows nothing while `rest` is set, as products may still come; after that the
  // message depends on `filtered`. The container has half of GRID_CONTENT_PAD at its sides, and
  // cells, header and footer add the other half. The outer edges thus get the whole of it, and so
  // does the space between two neighbouring cells.
  return (
    <SettlingRows order={arrived} style={styles.fill}>
      <VirtualList
        // Cards take nothing over from rows.
        key={view}
        ref={rows}
        data={list}
        keyExtractor={idOf}
        arrowKeysAmong={PRODUCT_BUTTON}
        columns={(width) => productGridColumns(width, view)}
        ListHeaderComponent={
          topSlot && <View style={[styles.besideRows, { marginBottom: gap - 8 }]}>{topSlot}</View>
        }
        ListEmptyComponent={rest ? null : filtered ? NOTHING_FOUND : NO_PRODUCTS}
        ListFooterComponent={rest && <View style={styles.besideRows}>{rest}</View>}
        renderItem={({ item }) => (
          <View style={[styles.cell, { marginBottom: gap }]}>
            <ProductView
              product={item}
              onSelect={onSelect}
              onLongPress={onLongPressProduct}
              availability={availability?.get(item.id)}
              category={item.categoryId ? categoryById.get(item.categoryId) : undefined}
            />
          </View>
        )}
        maintainVisibleContentPosition={{ disabled: true }}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{
          paddingTop: topInset,
          paddingBottom: dockClearance,
          paddingHorizontal: GRID_CONTENT_PAD / 2,
        }}
      />
    </SettlingRows>
  );
}

/**
 * This message and the next are made once, as nothing in them depends on props.
 */
const NOTHING_FOUND = (
  <GridMessage
    title="Nada con estos filtros"
    caption={'Probá con otro menú o categoría, o tocá "Todos".'}
  />
);

const NO_PRODUCTS = (
  <GridMessage title="Sin productos" caption="Creá productos en Catálogo y aparecerán acá." />
);

/**
 * Stands outside the component, so the list gets the same function on each render.
 */
const idOf = ({ id }: Product) => id;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  besideRows: { marginHorizontal: GRID_CONTENT_PAD / 2 },
  // Each brings half of the space beside it.
  cell: { flexGrow: 1, marginHorizontal: GRID_CONTENT_PAD / 2 },
});
