/*
 * Lets an option be tied to a variant, chosen by way of its product. The link itself belongs to
 * the parent through `value` and `onChange`; the switch and the chosen product are local and only
 * steer what is loaded and shown. Copying the variant's price is a separate step by button, so
 * linking by itself leaves the surcharge alone.
 */
import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import { wholePesosText } from '@/core/money/wholePesosText';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { Button, Callout, Select, SwitchRow, Text } from '@/ui';

type LinkedVariantPickerProps = {
  /** A variant's id, empty for none. */
  value: string;
  onChange: (variantId: string) => void;
  /** Receives whole pesos. */
  onUsePrice: (price: string) => void;
};

/** Ties an option to a variant that is also sold by itself, whose stock it then takes. */
export function LinkedVariantPicker({ value, onChange, onUsePrice }: LinkedVariantPickerProps) {
  // Starts switched on for an option that already has a link. The parent knows just the variant's
  // id, so the product starts empty even then, and the note at the bottom explains why.
  const [isLinking, setLinking] = useState(value !== '');
  const [productId, setProductId] = useState('');
  const products = useAllProducts({}, { enabled: isLinking });
  const variants = useVariants(productId, isLinking);
  // One callout serves both queries, and its retry reloads the one that failed, products first if
  // both did.
  const failed = [products, variants].find(({ isError }) => isError);
  // Found among the loaded variants of the chosen product, so the price button stays hidden for an
  // existing link until its product is picked.
  const linked = variants.data?.find(({ id }) => id === value);

  // Switching on tells the parent nothing until a variant is picked. Switching off reports an
  // empty id at once, which unlinks the option in the form, and forgets the product so that a
  // later switch-on starts over.
  function toggle(isOn: boolean) {
    setLinking(isOn);
    if (isOn) return;
    setProductId('');
    onChange('');
  }

  return (
    <>
      <SwitchRow
        label="Vincular a una variante vendible"
        hint="Descuenta el stock de esa variante — útil cuando el agregado también se vende suelto."
        value={isLinking}
        onValueChange={toggle}
      />
      {isLinking ? (
        <>
          {failed ? (
            <Callout
              variant="danger"
              title="No se pudieron cargar los productos"
              action={{ label: 'Reintentar', onPress: () => void failed.refetch() }}
            />
          ) : null}
          <Select
            label="Producto"
            placeholder={products.isLoading ? 'Cargando…' : 'Elegí un producto…'}
            value={productId}
            options={(products.data?.items ?? []).map(({ id, name }) => ({
              value: id,
              label: name,
            }))}
            onChange={(id) => setProductId(id ?? '')}
          />
          <Select
            label="Variante"
            placeholder={productId ? 'Elegí una variante…' : 'Primero elegí producto'}
            value={value}
            options={(variants.data ?? []).map(({ id, name, price }) => ({
              value: id,
              label: `${name} · ${formatCLP(price)}`,
            }))}
            onChange={(id) => onChange(id ?? '')}
          />
          {linked ? (
            <Button
              title="Usar su precio como recargo"
              variant="secondary"
              onPress={() => onUsePrice(wholePesosText(linked.price))}
            />
          ) : null}
          <Callout
            title="Vincular conserva el recargo"
            description="Compartir inventario no cambia el precio de esta opción. Si quieres copiar el precio de la presentación, usa el botón correspondiente."
          />
          {value && !productId ? (
            <Text variant="caption" tone="faint">
              Ya hay una variante vinculada. Elegí producto para cambiarla, o desmarcá para
              desvincular.
            </Text>
          ) : null}
        </>
      ) : null}
    </>
  );
}
