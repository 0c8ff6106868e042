import { type ReactElement, useEffect, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Product } from '@/domain/catalog/products/types';
import { QUICK_ACTIONS_ROOM } from '@/shell/quick-actions/quickActionsRoom';
import { DOCK_CLEARANCE, RowSeparator, StateView } from '@/ui';
import { TABLET_MIN_WIDTH } from '@/ui/layout/useBreakpoint';
import { VirtualList, type VirtualListRef } from '@/ui/list/VirtualList';
import { colors, space } from '@/ui/tokens';
import { columnsFor, type ProductListView } from './columnsFor';
import { ProductCard } from './components/ProductCard';
import { ProductRow } from './components/ProductRow';

type ProductListProps = {
  products: readonly Product[];
  isLoading: boolean;
  isError: boolean;
  onRetry?: () => void;
  view?: ProductListView;
  /** The first thing that scrolls. It stays when there is nothing to list. */
  header?: ReactElement | null;
  topInset?: number;
  /** Every new value shows the top of the list. */
  scrollResetKey?: string;
};

const CARD_MARGIN = space.sm;

export function ProductList({
  products,
  isLoading,
  isError,
  onRetry,
  view = 'list',
  header,
  topInset = 0,
  scrollResetKey,
}: ProductListProps) {
  const list = useRef<VirtualListRef<Product>>(null);
  const { width: windowWidth } = useWindowDimensions();
  const bottomInset = useSafeAreaInsets().bottom;
  const isWide = windowWidth >= TABLET_MIN_WIDTH;
  const isCards = view === 'card';

  // biome-ignore lint/correctness/useExhaustiveDependencies: what is listed is another list then
  useEffect(() => {
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [scrollResetKey]);

  return (
    <VirtualList
      key={view}
      ref={list}
      data={products}
      keyExtractor={({ id }) => id}
      columns={(width) => columnsFor(view, windowWidth, width)}
      maintainVisibleContentPosition={{ disabled: true }}
      contentContainerStyle={{
        paddingTop: topInset,
        paddingHorizontal: isCards ? CARD_MARGIN : 0,
        paddingBottom: bottomInset + DOCK_CLEARANCE + QUICK_ACTIONS_ROOM,
      }}
      ListHeaderComponent={header}
      ListHeaderComponentStyle={isCards && styles.acrossMargins}
      ListEmptyComponent={
        <View style={styles.state}>
          <StateView
            loading={isLoading}
            error={isError}
            errorLabel="No se pudo cargar el catálogo."
            onRetry={onRetry}
            empty
            emptyLabel="Todavía no hay productos."
          />
        </View>
      }
      renderItem={({ item, index }) =>
        isCards ? (
          <View style={styles.card}>
            <ProductCard product={item} />
          </View>
        ) : (
          <View style={[styles.row, isWide && styles.underlined]}>
            {index > 0 && !isWide ? <RowSeparator inset={64} /> : null}
            <ProductRow product={item} />
          </View>
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  state: { padding: space.lg },
  row: { paddingHorizontal: space.lg },
  underlined: { borderBottomWidth: 1, borderColor: `${colors.border}80` },
  card: { flexGrow: 1, padding: CARD_MARGIN },
  acrossMargins: { marginHorizontal: -CARD_MARGIN },
});
