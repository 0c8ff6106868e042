/*
 * Lists the products that use an item and links them to the catalog for those who have it in their
 * navigation. The rows come from the same usage query that the edit sheet reads for its deletion
 * message.
 */
import { router } from 'expo-router';
import ChefHat from 'lucide-react-native/icons/chef-hat';
import { View } from 'react-native';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { useInventoryItemUsage } from '@/domain/stock/inventory/inventoryQueries';
import { FormSection, ListRow, StateView } from '@/ui';

/** The products that consume an item. */
export function ItemUsageSection({ itemId }: { itemId: string }) {
  const usage = useInventoryItemUsage(itemId);
  // Without this entry the rows get neither a press handler nor a hint, so they don't lead to a
  // page that the user's navigation leaves out.
  const seesCatalog = useFilteredNavigationData().some(({ basePath }) => basePath === '/catalog');
  // The list counts as empty only once data has arrived; while data is undefined the comparison
  // with 0 is false.
  return (
    <FormSection icon={ChefHat} title="Usado en">
      <StateView
        loading={usage.isLoading}
        skeletonRows={2}
        error={usage.isLoadingError}
        onRetry={() => void usage.refetch()}
        empty={usage.data?.length === 0}
        emptyLabel="Todavía no lo usa ningún producto."
        emptyIcon={ChefHat}
      >
        <View>
          {usage.data?.map(({ id, name, via }) => (
            <ListRow
              // A product may have it in its recipe and among its options.
              key={`${via} ${id}`}
              title={name}
              subtitle={via === 'modifier' ? 'Como agregado' : 'En su receta'}
              accessibilityHint={seesCatalog ? 'Abre el producto en Catálogo' : undefined}
              onPress={seesCatalog ? () => router.push(`/catalog/${id}`) : undefined}
            />
          ))}
        </View>
      </StateView>
    </FormSection>
  );
}
