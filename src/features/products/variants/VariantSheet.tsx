/*
 * Adds or edits a variant in a full-screen sheet, with its branch prices and, for a new one, its
 * first stock. Submitting passes the stock check, then saves the branch price parts, then the
 * form; stock.start runs after a creation. Once a variant counted in units has been created, the
 * fields give way to a message, and the same button serves to try the stock again.
 */
import { router } from 'expo-router';
import { SheetParts, useSheetParts } from '@/core/forms/sheetParts';
import { CatalogFormFooter } from '@/domain/catalog/forms/CatalogFormFooter';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { FormSheet, Text } from '@/ui';
import { VariantForm } from './components/VariantForm';
import { useNewVariantStock } from './useNewVariantStock';
import { useVariantForm } from './useVariantForm';

type VariantSheetProps = {
  productId: string;
  /** Missing for a new one. */
  variant?: ProductVariant;
  onClose: () => void;
};

export function VariantSheet({ productId, variant, onClose }: VariantSheetProps) {
  const stock = useNewVariantStock();
  // A missing variant makes this a creation.
  const form = useVariantForm(productId, variant, {
    afterCreate: stock.start,
    // Closes first, then moves on, so that the sheet is not left open behind the inventory screen.
    onDone(saved) {
      onClose();
      // Just a new variant that is to use a recipe leads there, and its saved id is needed for the
      // route.
      if (variant || !saved || stock.choice !== 'recipe') return;
      const params = { id: productId, variantId: saved.id };
      router.push({ pathname: '/catalog/[id]/inventory', params });
    },
  });
  const branchPrices = useSheetParts();
  // A failed stock check stops here, before prices or form are sent.
  const submit = () => stock.check() && void branchPrices.saveThen(form.submit);
  // The variant exists: only its stock can still be tried again.
  const isCreated = form.created !== null && stock.choice === 'units';
  // The created state is asked first, or a new variant would go on showing the texts for adding.
  const texts = isCreated ? CREATED : variant ? EDITING : ADDING;
  return (
    <FormSheet
      fullScreen
      title={texts.title}
      description={isCreated ? undefined : 'Presentación y precio de venta'}
      hasWork={form.isChanged}
      footer={
        <CatalogFormFooter
          label={texts.submit}
          pending={form.isPending || branchPrices.isSaving}
          disabled={form.isDeleting}
          failure={form.failure}
          onSubmit={submit}
          onClose={onClose}
        />
      }
      onClose={() => (isCreated && form.isPending) || onClose()}
    >
      {isCreated ? (
        <>
          <Text>{form.failure?.title ?? 'Completando sus existencias…'}</Text>
          <Text variant="caption" tone="muted">
            Si cerrás, la presentación se conserva. Podés continuar desde Existencias e
            ingredientes.
          </Text>
        </>
      ) : (
        <SheetParts value={branchPrices.parts}>
          <VariantForm variant={variant} form={form} stock={stock} onSubmit={submit} />
        </SheetParts>
      )}
    </FormSheet>
  );
}

const ADDING = { title: 'Nueva variante', submit: 'Agregar variante' };
const EDITING = { title: 'Editar variante', submit: 'Guardar cambios' };
const CREATED = { title: 'Presentación creada', submit: 'Reintentar registro de existencias' };
