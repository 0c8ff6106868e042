/*
 * Decides whether a variant's stock may be edited, then shows the editor. Control passes through
 * three steps: the permission to see inventory, a current reading of both the linked item and the
 * recipe, and then the editor, which shares one useVariantStock state between its sections.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { useBackingItem } from '@/domain/stock/inventory/inventoryQueries';
import { PausedDeduction } from '@/domain/stock/recipes/PausedDeduction';
import { useRecipeLines } from '@/domain/stock/recipes/recipeQueries';
import { Callout, Skeleton, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { RecipeEditor } from '../recipe/RecipeEditor';
import { StockSection } from './components/StockSection';
import type { VariantStock } from './stockMode';
import { useVariantStock } from './useVariantStock';

/** What a sale of one variant takes out of the stock. */
export function VariantStockControl({ variant }: { variant: ProductVariant }) {
  // The queries live in a component of their own, so they are not started for a role that can't
  // see inventory.
  const maySeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  if (maySeeStock) return <KnownVariantStock variant={variant} />;
  return (
    <Callout
      title="Acceso a inventario necesario"
      description="Tu rol necesita ver inventario para verificar existencias y configurar su descuento con seguridad."
    />
  );
}

/** Changed on unread data, a variant could end up with both a unit stock and a recipe. */
function KnownVariantStock({ variant }: { variant: ProductVariant }) {
  const backing = useBackingItem(variant.id);
  const recipe = useRecipeLines(variant.id);
  // What is read again later doesn't hide the form, with what somebody is typing in it.
  const [isKnown, setKnown] = useState(false);
  // True only when a first load failed. A later read that fails while data is held leaves the
  // editor open.
  if (backing.isLoadingError || recipe.isLoadingError) {
    const retry = () => void Promise.all([backing.refetch(), recipe.refetch()]);
    return (
      <Callout
        variant="warning"
        title="No se pudo verificar el inventario"
        description="Reintentá antes de cambiar cómo se controla este producto."
        action={{ label: 'Reintentar', onPress: retry }}
      />
    );
  }
  // Goes from false to true once and never back. Setting it during render is fine, because the
  // isKnown check stops a second round.
  if (!isKnown && isUpToDate(backing) && isUpToDate(recipe)) setKnown(true);
  // The linked item is compared with undefined because null is an answer too: the variant has no
  // such item. An empty recipe passes as well, since an empty array is truthy.
  if (!isKnown || backing.data === undefined || !recipe.data) return <Skeleton height={56} />;
  return <StockEditor variant={variant} backing={backing.data} lines={recipe.data} />;
}

/** What an earlier screen has read may be old. */
const isUpToDate = ({ isFetching, isFetchedAfterMount }: UseQueryResult) =>
  isFetchedAfterMount || !isFetching;

/**
 * With a linked unit item the recipe part is left out, so ingredients can't be added beside a unit
 * stock. StockSection is shown in both cases.
 */
function StockEditor(props: VariantStock) {
  const stock = useVariantStock(props);
  return (
    <View style={{ gap: space.lg }}>
      {stock.backing ? null : (
        <View style={{ gap: space.md }}>
          <View>
            <Text role="heading" style={{ fontWeight: font.weight.medium }}>
              Ingredientes de la receta
            </Text>
            <Text variant="caption" tone="muted">
              Lo que lleva una unidad de este producto. Puedes editar las cantidades o quitar
              ingredientes.
            </Text>
          </View>
          <PausedDeduction variant={stock.variant} />
          <RecipeEditor variantId={stock.variant.id} />
        </View>
      )}
      <StockSection stock={stock} />
    </View>
  );
}
