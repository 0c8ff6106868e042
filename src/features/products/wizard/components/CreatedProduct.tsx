/*
 * Shows that a product exists while the rest of its configuration is pending, with one button to
 * retry and one to open the product. An error turns the neutral message into a warning that
 * carries its text.
 */
import { useDeviceBack } from '@/shell/useDeviceBack';
import { Button, Callout } from '@/ui';
import { openProduct } from '../useProductCreation';
import { ProductFormScreen } from './ProductFormScreen';

type CreatedProductProps = {
  productId: string;
  error: string | null;
  isPending: boolean;
  onRetry: () => void;
};

/** Takes the form's place once the product exists: what is left can't be done by filling it in again. */
export function CreatedProduct({ productId, error, isPending, onRetry }: CreatedProductProps) {
  // Shared by the screen's back press, the device back and the second button, so each leads to the
  // product and not to the old form. While a retry runs it does nothing.
  const open = () => {
    if (!isPending) openProduct(productId);
  };
  useDeviceBack(open);
  return (
    <ProductFormScreen resource="catalog.product.create" title="Producto creado" onBackPress={open}>
      {error ? (
        <Callout variant="warning" title="Falta completar la configuración" description={error} />
      ) : (
        <Callout
          title="Completando el producto"
          description="El producto ya está creado. Estamos completando su configuración."
        />
      )}
      <Button title="Reintentar configuración pendiente" loading={isPending} onPress={onRetry} />
      <Button
        title="Abrir producto y continuar después"
        variant="secondary"
        disabled={isPending}
        onPress={open}
      />
    </ProductFormScreen>
  );
}
