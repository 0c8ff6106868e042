/*
 * Shows the catalogue with a search, category chips and a switch between rows and cards. The
 * loaded products pass through one filter for category and search, and the result goes to the
 * list. Until the full catalogue is there, the first products stand in for it. The view and the
 * chosen category live in this page's state, while the search text comes from the shell.
 */
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import List from 'lucide-react-native/icons/list';
import { useState } from 'react';
import { View } from 'react-native';
import { appColorFor } from '@/core/navigation/navigationData';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { useAllProducts, useFirstProducts } from '@/domain/catalog/products/productQueries';
import { useSearchedNow } from '@/domain/catalog/products/useSearchedNow';
import { PageHeader } from '@/shell/pages/PageHeader';
import { summaryWhile } from '@/shell/pages/pageQuery';
import { useQuickActions } from '@/shell/quick-actions/useQuickActions';
import { CategoryChips, CHIPS_HEIGHT, Screen } from '@/ui';
import { space } from '@/ui/tokens';
import type { ProductListView } from './columnsFor';
import { ProductList } from './ProductList';
import { filterProducts, productsSummary } from './productList';
import { useShellSearch } from './useShellSearch';

/**
 * Defined outside the component so that each render passes the same object.
 */
const ALL = {};

export function ProductsPage() {
  // The full catalogue wins as soon as it has data, even if a later refetch fails. An error
  // without data gives an empty list, and only a query that is still under way falls back on the
  // first products.
  const query = useAllProducts();
  const first = useFirstProducts(ALL);
  const { data: categories = [], isLoading } = useCategories();
  // A long menu takes a while. Where its rest can't be read, people hear so in place of a part of it.
  const products = query.data?.items ?? (query.isError ? [] : (first ?? []));
  // The filter works with the debounced text, so it doesn't run anew for each letter typed.
  const search = useDebouncedQuery(useShellSearch());
  // Null means all categories. The id is checked against the loaded categories before use, so it
  // may outlive its category.
  const [chosenId, setChosenId] = useState<string | null>(null);
  // One that was deleted meanwhile has no chip any more, and hides nothing.
  const categoryId = categories.some(({ id }) => id === chosenId) ? chosenId : null;
  const found = filterProducts(products, { categoryId, search });
  // Gets the number of matches next to the number of products loaded so far, as the search here
  // covers only those.
  useSearchedNow({ search, found: found.length, known: products.length });
  const [view, setView] = useState<ProductListView>('list');
  const isList = view === 'list';
  // The action names the view it leads to, not the current one: in the list it offers the cards.
  useQuickActions([
    {
      id: 'view',
      label: isList ? 'Ver en tarjetas' : 'Ver en lista',
      icon: isList ? LayoutGrid : List,
      // A new view changes neither the category nor the search, so the same products stay on show.
      onPress: () => setView(isList ? 'card' : 'list'),
    },
  ]);
  return (
    <Screen
      scroll={false}
      padded={false}
      header={
        <PageHeader
          title="Productos"
          description={
            summaryWhile(query) ??
            productsSummary(products.length, categories.length, query.data?.truncated ?? false)
          }
        />
      }
      // The list scrolls under the header.
      contentStyle={{ paddingTop: 0 }}
    >
      <ProductList
        query={query}
        products={found}
        view={view}
        scrollResetKey={`${categoryId} ${search}`}
        header={
          categories.length > 0 ? (
            <CategoryChips
              categories={categories}
              activeId={categoryId}
              color={appColorFor('/catalog')}
              edgeInset={space.lg}
              onSelect={setChosenId}
            />
          ) : isLoading ? (
            <View style={{ height: CHIPS_HEIGHT }} />
          ) : null
        }
      />
    </Screen>
  );
}
