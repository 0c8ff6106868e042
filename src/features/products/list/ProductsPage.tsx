import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import List from 'lucide-react-native/icons/list';
import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { appColorFor } from '@/core/navigation/navigationData';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { useQuickActions } from '@/shell/quick-actions/useQuickActions';
import { CategoryChips, SCREEN_HEADER_HEIGHT, Screen } from '@/ui';
import { space } from '@/ui/tokens';
import type { ProductListView } from './columnsFor';
import { ProductList } from './ProductList';
import { filterProducts } from './productList';
import { useProductsPageState } from './useProductsPageState';
import { useShellSearch } from './useShellSearch';

export function ProductsPage() {
  const { products, categories, summary, refetch, ...list } = useProductsPageState();
  const search = useShellSearch();
  const [chosenId, setChosenId] = useState<string | null>(null);
  // One that was deleted meanwhile has no chip any more, and hides nothing.
  const categoryId = categories.some(({ id }) => id === chosenId) ? chosenId : null;
  const [view, setView] = useState<ProductListView>('list');
  const topInset = useSafeAreaInsets().top + SCREEN_HEADER_HEIGHT;
  const isList = view === 'list';
  useQuickActions([
    {
      id: 'view',
      label: isList ? 'Ver en tarjetas' : 'Ver en lista',
      icon: isList ? LayoutGrid : List,
      onPress: () => setView(isList ? 'card' : 'list'),
    },
  ]);
  return (
    <Screen
      scroll={false}
      padded={false}
      header={<SubAppHeader title="Productos" description={summary} />}
      // The list scrolls under the header.
      contentStyle={{ paddingTop: 0 }}
    >
      <ProductList
        {...list}
        products={filterProducts(products, { categoryId, search })}
        view={view}
        topInset={topInset}
        scrollResetKey={`${categoryId} ${search}`}
        onRetry={refetch}
        header={
          categories.length > 0 ? (
            <CategoryChips
              categories={categories}
              activeId={categoryId}
              color={appColorFor('/catalog')}
              edgeInset={space.lg}
              onSelect={setChosenId}
            />
          ) : null
        }
      />
    </Screen>
  );
}
