// The products of the terminal, from which weight and price are asked: ?products=1000
import '@/core/session/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { AppRegistry, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { queryClient } from '@/core/cache/queryClient';
import type { Product } from '@/domain/products/types';
import { ProductAddDialogs } from '@/features/terminal/add/ProductAddDialogs';
import { useProductAddFlow } from '@/features/terminal/add/useProductAddFlow';
import { ProductGrid } from '@/features/terminal/catalog/ProductGrid';
import { useCatalogBrowseState } from '@/features/terminal/catalog/useCatalogBrowseState';
import { shellStore, useShellStore } from '@/shell/shellStore';
import { OverlayHost, TextField } from '@/ui';

/**
 * A missing parameter gives 0 and a word gives NaN; Array.from makes an empty list of both.
 */
const count = Number(new URLSearchParams(location.search).get('products'));
/**
 * The cast hides that only these six fields exist. Code that comes to read another field of a
 * product here finds undefined, and the type checker won't tell.
 */
const products = Array.from({ length: count }, (_, index) => ({
  id: `product-${index}`,
  name: `Queso ${index + 1}`,
  productType: 'SIMPLE',
  sellBy: 'WEIGHT',
  measureUnit: 'kg',
  defaultPrice: '8900.00',
})) as Product[];

// There is no service behind this page.
queryClient.setDefaultOptions({ queries: { enabled: false } });
// Done before the first render, so the terminal finds the search already opened when it mounts.
shellStore.getState().openSearch();

/**
 * The text of the search takes a round trip through shellStore: the field writes it there, and
 * useShellStore hands it back and renders again. The grid and the dialogs must share one flow,
 * because a tap on a product goes to flow.select and the dialogs show what came of it.
 */
function Terminal() {
  const flow = useProductAddFlow();
  const search = useShellStore((shell) => shell.searchQuery);
  const { list, view, filterKey, isFiltered } = useCatalogBrowseState(products, [], {
    productIds: null,
    selectedId: null,
  });
  return (
    <View style={{ flex: 1 }}>
      <TextField
        label="Buscar"
        value={search}
        onChangeText={(text) => shellStore.getState().setSearchQuery(text)}
      />
      <ProductGrid
        list={list}
        isLoading={false}
        isError={false}
        error={null}
        onSelect={flow.select}
        view={view}
        topInset={0}
        filterKey={filterKey}
        filtered={isFiltered}
      />
      <ProductAddDialogs flow={flow} />
    </View>
  );
}

/**
 * The client provided here has to be the same queryClient whose queries were turned off above, or
 * that setting would not reach the components.
 */
const Page = () => (
  <GestureHandlerRootView style={{ flex: 1 }}>
    <SafeAreaProvider>
      <QueryClientProvider client={queryClient}>
        <OverlayHost>
          <Terminal />
        </OverlayHost>
      </QueryClientProvider>
    </SafeAreaProvider>
  </GestureHandlerRootView>
);

AppRegistry.registerComponent('page', () => Page);
AppRegistry.runApplication('page', { rootTag: document.getElementById('root') });
