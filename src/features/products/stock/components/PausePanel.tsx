/*
 * Explains that choosing this option saves nothing by itself, and offers the button that does
 * pause the deduction. The button needs a variant that is being tracked and a user who may edit
 * the product.
 */
import { Button, FailureNote, Text } from '@/ui';
import type { VariantStockState } from '../useVariantStock';

export const PausePanel = ({ stock }: { stock: VariantStockState }) => (
  <>
    <Text variant="caption" tone="muted">
      Elegir esta opción no cambia lo guardado. Pausá el descuento para conservar la receta y las
      existencias sin consumirlas en nuevas ventas.
    </Text>
    {stock.variant.trackInventory && stock.mayEditProduct ? (
      <Button
        title="Pausar descuento automático"
        variant="ghost"
        loading={stock.isUpdating}
        onPress={stock.stopControlling}
      />
    ) : null}
    <FailureNote failure={stock.failure} />
  </>
);
