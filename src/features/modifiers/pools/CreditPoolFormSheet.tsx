/*
 * Creates or edits a credit pool in a sheet, and for a stored pool also takes the credits of
 * single variants. The pool's own fields come from useCreditPoolForm, while the variant rows
 * report to this sheet as parts through the SheetParts provider. One submit covers both: it goes
 * through saveThen, which is given the pool's own submit as the step that follows the parts.
 */
import Ticket from 'lucide-react-native/icons/ticket';
import { SheetParts, useSheetParts } from '@/core/forms/sheetParts';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import type { CreditPool } from '@/domain/catalog/modifiers/types';
import { Callout, QuantityField, RowSeparator, Text, TextField } from '@/ui';
import { PoolVariantOverridesSection } from './PoolVariantOverridesSection';
import { useCreditPoolForm } from './useCreditPoolForm';

type CreditPoolFormSheetProps = {
  productId: string;
  /** Missing for a new one. */
  pool?: CreditPool;
  onClose: () => void;
};

export function CreditPoolFormSheet({ productId, pool, onClose }: CreditPoolFormSheetProps) {
  const { fields, change, ...rest } = useCreditPoolForm(productId, pool, onClose);
  // Collects the variant rows. They find it through the provider further down, so a row drawn
  // outside of that provider would not belong to this submit.
  const variants = useSheetParts();
  // Has the shape of the hook's form with two members replaced, which is why they stand after the
  // spread. The sheet and the submit key of both text fields use this one.
  const form = {
    ...rest,
    // Calling rest.submit directly would pass over the variant rows and what was typed there.
    submit: () => void variants.saveThen(rest.submit),
    isPending: rest.isPending || variants.isSaving,
  };
  return (
    <CatalogFormSheet
      title={pool ? 'Editar créditos compartidos' : 'Nuevo cupo compartido'}
      submitLabel={pool ? 'Guardar cambios' : 'Crear cupo'}
      form={form}
      deletion={pool && DELETION}
      onClose={onClose}
    >
      <CatalogSetupIntro
        icon={Ticket}
        title="Un cupo compartido"
        description="Ej. Tres elecciones incluidas entre salsas y acompañamientos. Los grupos vinculados usan el mismo cupo."
      />
      <Callout
        title="Es un límite compartido"
        description="Las elecciones de todos los grupos vinculados se suman. Al completar este cupo no se permiten más; no se cobra un excedente."
      />
      <TextField
        label="Nombre*"
        placeholder="Ej. Salsas y potes"
        value={fields.name}
        onChangeText={(name) => change({ name })}
        onSubmitEditing={form.submit}
      />
      <QuantityField
        label="Créditos incluidos*"
        placeholder="Ej. 3"
        unit="unidad"
        value={fields.credits}
        onChangeText={(credits) => change({ credits })}
        onSubmitEditing={form.submit}
      />
      <Text variant="caption" tone="muted">
        Después de guardar, abre las reglas de cada grupo y selecciona este cupo en «Qué incluye el
        precio».
      </Text>
      {pool ? (
        <>
          <RowSeparator inset={0} />
          <SheetParts value={variants.parts}>
            <PoolVariantOverridesSection productId={productId} poolId={pool.id} />
          </SheetParts>
        </>
      ) : null}
    </CatalogFormSheet>
  );
}

/**
 * Handed over only for a stored pool; for a new one "pool && DELETION" is undefined.
 */
const DELETION = {
  title: 'Eliminar cupo compartido',
  message:
    'Los grupos vinculados vuelven a usar su cantidad propia de opciones incluidas. Revisa esas reglas antes de continuar.',
};
