/*
 * Guides a variant towards deduction by ingredients, one step at a time. A linked unit stock has
 * to be unlinked first, then the recipe needs ingredients, and only then can the deduction be
 * switched on.
 */
import { hasIngredients } from '@/domain/stock/recipes/hasIngredients';
import { Button, Callout, confirmDestructive, FailureNote, Text } from '@/ui';
import type { VariantStockState } from '../useVariantStock';

/**
 * The two steps exclude each other. A variant without a linked item that is already tracked needs
 * neither, so just a possible failure is shown.
 */
export const RecipePanel = ({ stock }: { stock: VariantStockState }) => (
  <>
    {stock.backing ? <UnlinkUnits stock={stock} /> : null}
    {stock.backing || stock.variant.trackInventory ? null : <StartRecipe stock={stock} />}
    <FailureNote failure={stock.failure} />
  </>
);

/**
 * The warning is shown to everyone, but the button only to those who may manage the stock.
 */
const UnlinkUnits = ({ stock }: { stock: VariantStockState }) => (
  <>
    <Callout
      variant="warning"
      title="Esta presentación tiene stock por unidades"
      description="Para usar una receta de ingredientes, primero desvinculá su stock unitario. El historial se conserva; el ítem vinculado se retira del inventario activo."
    />
    {stock.mayManage ? (
      <Button
        title="Desvincular stock unitario"
        variant="secondary"
        loading={stock.isUnlinking}
        onPress={() => confirmUnlinking(stock.unlink)}
      />
    ) : null}
  </>
);

/**
 * An empty recipe gets an instruction and no button, because switching on the deduction would have
 * nothing to subtract.
 */
function StartRecipe({ stock }: { stock: VariantStockState }) {
  if (!hasIngredients(stock)) {
    return (
      <Callout
        title="Primero agrega los insumos"
        description="Pulsa «Agregar primer ingrediente» y define cuánto consume una unidad vendida. Después podrás activar el descuento automático."
      />
    );
  }
  return (
    <>
      <Text variant="caption" tone="muted">
        La receta ya está cargada. Activa el descuento para que cada venta reste estas cantidades
        del inventario.
      </Text>
      {stock.mayEditProduct ? (
        <Button
          title="Activar descuento de ingredientes"
          variant="secondary"
          loading={stock.isUpdating}
          onPress={stock.startTracking}
        />
      ) : null}
    </>
  );
}

/**
 * Asks first, since unlinking takes the item out of the active inventory and leaves a recipe still
 * to be set up.
 */
const confirmUnlinking = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Cambiar a ingredientes',
    message:
      'Se retira el stock unitario vinculado del inventario activo y se conserva su historial. Después deberás configurar la receta.',
    confirmLabel: 'Desvincular',
    onConfirm,
  });
