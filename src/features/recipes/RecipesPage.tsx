/*
 * Shows the products with their margins and opens the recipe editor for the one that is tapped.
 * The page's hook supplies rows, filters and loading state, while the selected product is kept
 * here. Search and filters appear only once the page is loaded, and the error text names products
 * before that and recipes after it.
 */
import { useState } from 'react';
import { useCanEdit } from '@/core/permissions/accessLevels';
import type { Product } from '@/domain/catalog/products/types';
import { ListPage } from '@/shell/pages/ListPage';
import { Button, Callout } from '@/ui';
import { FilterReminder } from './components/FilterReminder';
import { RecipeFilters } from './components/RecipeFilters';
import { RecipeProductRow } from './components/RecipeProductRow';
import { RecipeEditorSheet } from './costing/RecipeEditorSheet';
import { lacksRecipe } from './productMargins';
import { useRecipesPage } from './useRecipesPage';

export function RecipesPage() {
  const page = useRecipesPage();
  // Without this right the rows get no onPress, so nothing can be selected and the editor stays
  // closed.
  const mayEdit = useCanEdit('catalog.recipe');
  // Null means closed. The product's id is the editor's key, so another product starts with a
  // fresh editor rather than the state of the last one.
  const [selected, setSelected] = useState<Product | null>(null);
  const emptyLabel = page.isFiltered ? EMPTY_LABELS[page.filter] : 'No hay productos.';
  // Margins may still be null: a row then has no margin and isn't marked as lacking a recipe,
  // which nobody can tell yet.
  return (
    <ListPage
      title="Recetas y Costos"
      description="Tocá un producto para cargar sus ingredientes"
      create={false}
      intro={
        page.isLoaded && !mayEdit ? (
          <Callout title="Solo lectura" description="Tu rol no puede editar recetas." />
        ) : null
      }
      search={
        page.isLoaded
          ? { label: 'Buscar producto', text: page.search, onChange: page.setSearch, emptyLabel }
          : undefined
      }
      filters={page.isLoaded ? <RecipeFilters page={page} /> : null}
      whenScrolled={(backToTop) =>
        page.summary ? (
          <FilterReminder summary={page.summary} count={page.rows.length} onPress={backToTop} />
        ) : null
      }
      query={page.query}
      rows={page.rows}
      renderRow={(product) => (
        <RecipeProductRow
          product={product}
          margin={page.margins?.get(product.id)}
          isWithoutRecipe={page.margins !== null && lacksRecipe(product, page.margins)}
          onPress={mayEdit ? () => setSelected(product) : undefined}
        />
      )}
      errorLabel={
        page.isLoaded
          ? 'No se pudieron cargar las recetas.'
          : 'No se pudieron cargar los productos.'
      }
      emptyLabel={emptyLabel}
      emptyAction={
        page.isFiltered ? (
          <Button
            title="Limpiar filtros"
            variant="secondary"
            fullWidth={false}
            onPress={page.clearFilters}
          />
        ) : null
      }
    >
      {selected ? (
        <RecipeEditorSheet key={selected.id} product={selected} onClose={() => setSelected(null)} />
      ) : null}
    </ListPage>
  );
}

/**
 * Keyed by the page's filter and used only while something is filtered. Being read at render time,
 * it may stand below the component.
 */
const EMPTY_LABELS = {
  all: 'Ningún producto coincide con los filtros.',
  missing: 'Nada sin receta con estos filtros.',
  has: 'Nada con receta con estos filtros.',
} as const;
