/*
 * Draws one chip for each category of the catalog and passes taps on through onToggle. The chosen
 * ids belong to the caller; nothing is selected or saved here.
 */
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { Callout, Skeleton, Text, ToggleChips } from '@/ui';

type CategoryFilterProps = { ids: readonly string[]; onToggle: (id: string) => void };

const LABEL = 'Qué productos prepara · sin selección recibe todos';

/** The categories whose products a station makes, also those that guests and cashiers don't see. */
export function CategoryFilter({ ids, onToggle }: CategoryFilterProps) {
  const { data: categories, isLoadingError, refetch } = useAllCategories();
  // Holds only when the first load failed. A later refetch that fails leaves the categories
  // already known, and so the chips, on screen.
  if (isLoadingError) {
    return (
      <Callout
        variant="warning"
        title="No se pudieron cargar las categorías"
        description="Los productos que prepara la estación quedan como están."
        action={{ label: 'Reintentar', onPress: () => void refetch() }}
      />
    );
  }
  // An empty list passes this check, since [] is truthy, and gets its own hint below the chips.
  if (!categories) return <Skeleton height={44} />;
  return (
    <>
      <ToggleChips
        label={LABEL}
        options={categories.map(({ id, name }) => ({ value: id, label: name }))}
        values={ids}
        onToggle={onToggle}
      />
      {categories.length === 0 ? (
        <Text variant="caption" tone="muted">
          No hay categorías. Creá categorías en el catálogo.
        </Text>
      ) : null}
    </>
  );
}
