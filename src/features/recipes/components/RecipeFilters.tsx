/*
 * Draws the controls that narrow the recipe list: a category field, a chip that puts the worst
 * margins first, the recipe filter, and warnings about what could not be read in full. It keeps no
 * state of its own. Values and setters come from the page object of useRecipesPage, so a tap
 * changes the hook's state and the result returns through the same prop.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity } from '@/core/text/quantity';
import { CategoryField } from '@/domain/catalog/categories/picker/CategoryField';
import { Callout, Chip, ChipGroup } from '@/ui';
import { space } from '@/ui/tokens';
import { FILTER_NAMES, type RecipesPageState } from '../useRecipesPage';

/**
 * The order here is the order of the chips. The literal types let each value index both
 * FILTER_NAMES and counts.
 */
const FILTERS = ['all', 'missing', 'has'] as const;

export function RecipeFilters({ page }: { page: RecipesPageState }) {
  // counts is null until the recipe summaries are read, and the chips then show bare names. Under
  // 'missing' the margin chip is left out, since no row there has a margin to sort by.
  const { counts, filter } = page;
  return (
    <>
      <View style={styles.row}>
        <View style={styles.category}>
          <CategoryField
            value={page.categoryId}
            categories={page.categories}
            allLabel="Todas las categorías"
            allSubtitle="Ver el catálogo completo"
            onChange={page.setCategoryId}
          />
        </View>
        {filter === 'missing' ? null : (
          <Chip label="Peor margen" active={page.isWorstFirst} onPress={page.toggleWorstFirst} />
        )}
      </View>
      <ChipGroup
        label="Mostrar"
        scroll
        value={filter}
        options={FILTERS.map((value) => ({
          value,
          label: counts
            ? `${FILTER_NAMES[value]} (${formatQuantity(counts[value])})`
            : FILTER_NAMES[value],
        }))}
        onChange={page.setFilter}
      />
      {page.recipesFailed && filter === 'all' ? (
        <Callout
          variant="warning"
          title="No se pudieron cargar las recetas"
          description="Por ahora no se ve qué productos tienen receta ni cuánto dejan."
          action={{ label: 'Reintentar', onPress: page.retryRecipes }}
        />
      ) : null}
      {page.isTruncated ? (
        <Callout
          variant="warning"
          title="Catálogo muy grande"
          description="No se cargó completo: si no encontrás un producto, buscalo por nombre desde Catálogo."
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  category: { flex: 1, minWidth: 0 },
});
