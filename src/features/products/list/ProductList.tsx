/*
 * Lays out the products as rows or cards inside the shared page list, which gets the query, header
 * and scroll key unchanged. The window's width decides how rows are separated, while the number of
 * columns also depends on the width the list really has.
 */
import type { ReactElement } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Product } from '@/domain/catalog/products/types';
import { PageList } from '@/shell/pages/PageList';
import type { PageQuery } from '@/shell/pages/pageQuery';
import { RowSeparator } from '@/ui';
import { TABLET_MIN_WIDTH } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';
import { columnsFor, type ProductListView } from './columnsFor';
import { ProductCard } from './components/ProductCard';
import { ProductRow } from './components/ProductRow';

type ProductListProps = {
  query: PageQuery;
  products: readonly Product[];
  view: ProductListView;
  header: ReactElement | null;
  scrollResetKey: string;
};

/**
 * Used twice, as the list's margin and as each card's padding, so both change together.
 */
const CARD_MARGIN = space.sm;

/** On a wide screen the rows stand in columns, or as cards. */
export function ProductList({ products, view, ...list }: ProductListProps) {
  const { width: windowWidth } = useWindowDimensions();
  // Measured on the window, not the list. A window of 844 with a list of 462 can thus count as
  // wide and still have one column; its rows then draw their own bottom line and the separator is
  // left out, so there is never a double line.
  const isWide = windowWidth >= TABLET_MIN_WIDTH;
  // The view is also the list's key, so switching mounts a new list and no scroll position or
  // column layout is carried over.
  const isCards = view === 'card';
  return (
    <PageList
      {...list}
      key={view}
      rows={products}
      columns={(width) => columnsFor(view, windowWidth, width)}
      margin={isCards ? CARD_MARGIN : 0}
      Separator={isCards || isWide ? undefined : RowLine}
      renderRow={(product) =>
        isCards ? (
          <View style={styles.card}>
            <ProductCard product={product} />
          </View>
        ) : (
          <View style={[styles.row, isWide && styles.underlined]}>
            <ProductRow product={product} />
          </View>
        )
      }
      errorLabel="No se pudo cargar el catálogo."
      emptyLabel="Todavía no hay productos."
    />
  );
}

const RowLine = () => <RowSeparator inset={64 + space.lg} />;

const styles = StyleSheet.create({
  row: { paddingHorizontal: space.lg },
  underlined: { borderBottomWidth: 1, borderColor: `${colors.border}80` },
  card: { flexGrow: 1, padding: CARD_MARGIN },
});
