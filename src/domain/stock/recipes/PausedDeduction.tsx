/*
 * Warns that sales of a variant don't reduce its ingredients, and lets those who may edit products
 * switch that on. The variant's recipe lines and its backing item decide whether there is anything
 * to deduct. The button sends the change through the sheet's writes, whose failure appears in the
 * same callout.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { useUpdateVariant } from '@/domain/catalog/products/variantQueries';
import { Button, Callout, FailureNote } from '@/ui';
import { space } from '@/ui/tokens';
import { useBackingItem } from '../inventory/inventoryQueries';
import { hasIngredients } from './hasIngredients';
import { useRecipeLines } from './recipeQueries';
import { tellIfSoldOut } from './tellIfSoldOut';

/** Stands beside the ingredients of a variant as long as its sales take nothing of them. */
export function PausedDeduction({ variant }: { variant: ProductVariant }) {
  const { id, productId, trackInventory } = variant;
  const maySeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  const mayEditProduct = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const { data: lines = [] } = useRecipeLines(id);
  const { data: backing = null, isLoading } = useBackingItem(id, maySeeStock);
  const { mutateAsync: change } = useUpdateVariant(productId);
  const { failure, send, isRunning } = useSheetWrites();
  // Waits for the backing item, so that the warning isn't decided on half the facts. Keep this
  // return below the hooks, which have to run on every render.
  if (trackInventory || isLoading || !hasIngredients({ lines, backing })) return null;
  async function activate() {
    // Only `trackInventory` is sent, so the variant's other fields are not part of this write.
    const isActive = await send(() => change({ id, input: { trackInventory: true } }), {
      doneText: 'Cada venta descuenta estos ingredientes',
    });
    // Looks for sold-out ingredients only after a successful change, and nothing waits for the
    // result.
    if (isActive) void tellIfSoldOut(id);
  }
  return (
    <Callout
      variant="warning"
      title="Las ventas todavía no descuentan estos ingredientes"
      description={mayEditProduct ? PAUSED : `${PAUSED} ${ASK_FOR_IT}`}
    >
      {mayEditProduct ? (
        <Button
          title="Activar descuento de ingredientes"
          variant="secondary"
          size="md"
          fullWidth={false}
          style={{ alignSelf: 'flex-start', marginTop: space.sm }}
          loading={isRunning}
          onPress={() => void activate()}
        />
      ) : null}
      <FailureNote failure={failure} />
    </Callout>
  );
}

const PAUSED = 'El descuento de esta presentación está pausado.';
const ASK_FOR_IT = 'Pedile a quien edita los productos que lo active.';
