/*
 * Lays out the sections for creating or editing a variant. The sale, cost, availability and code
 * sections share one fields object and one change function from form, so a choice in one reaches
 * the rest, as when the sell mode decides whether units can be counted. Whether a variant was
 * passed picks the mode: a new one gets the initial stock choice, a stored one gets branch prices
 * and deletion. Saving is left to onSubmit, and deletion asks for confirmation before form.remove.
 */
import Layers from 'lucide-react-native/icons/layers';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { Button, confirmDestructive } from '@/ui';
import { BranchPriceSection } from '../../branch-prices/BranchPriceSection';
import { InitialStockField } from '../../initial-stock/InitialStockField';
import type { useNewVariantStock } from '../useNewVariantStock';
import type { useVariantForm } from '../useVariantForm';
import { VariantAvailabilitySection } from './VariantAvailabilitySection';
import { VariantCodesSection } from './VariantCodesSection';
import { VariantCostSection } from './VariantCostSection';
import { VariantSaleSection } from './VariantSaleSection';

type VariantFormProps = {
  /**
   * Absent while the variant is being created.
   */
  variant?: ProductVariant;
  form: ReturnType<typeof useVariantForm>;
  stock: ReturnType<typeof useNewVariantStock>;
  onSubmit: () => void;
};

export function VariantForm({ variant, form, stock, onSubmit }: VariantFormProps) {
  // The heading follows the name as it is typed and falls back to a generic line while the name is
  // blank or only spaces.
  const { fields, change } = form;
  return (
    <>
      <CatalogSetupIntro
        icon={Layers}
        title={fields.name.trim() || 'Una opción de tu producto'}
        description="Ej. Chico, mediano y grande. Cada variante tiene su propio precio y puede tener su propio stock."
      />
      <VariantSaleSection fields={fields} change={change} onSubmit={onSubmit} />
      <VariantCostSection fields={fields} change={change} />
      {variant ? null : (
        <InitialStockField
          value={stock.choice}
          onChange={stock.choose}
          quantity={stock.quantity}
          setQuantity={stock.setQuantity}
          canUnits={stock.mayCountUnits && fields.sellBy === 'UNIT'}
          canRecipe={stock.canRecipe}
          error={stock.error}
        />
      )}
      <VariantAvailabilitySection fields={fields} change={change} isNew={!variant} />
      <VariantCodesSection fields={fields} change={change} />
      {variant ? (
        <>
          <BranchPriceSection variant={variant} />
          <Button
            title="Eliminar variante"
            variant="dangerText"
            loading={form.isDeleting}
            disabled={form.isPending}
            onPress={() => confirmDeleting(form.remove)}
          />
        </>
      ) : null}
    </>
  );
}

/**
 * Hands the removal to the dialog as its confirm callback, so pressing the delete button by itself
 * writes nothing.
 */
const confirmDeleting = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Eliminar variante',
    message:
      'Se va con su precio y su stock. Si es la única del producto, el producto deja de poder venderse.',
    confirmLabel: 'Eliminar',
    onConfirm,
  });
