/*
 * Lets the user switch a variant on or off for sale and notes that this holds for all branches.
 * The switch changes the form's fields through change; nothing is saved here.
 */
import Eye from 'lucide-react-native/icons/eye';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import { FormSection, SwitchRow, Text } from '@/ui';
import type { VariantSectionProps } from './variantSectionProps';

export function VariantAvailabilitySection({
  fields,
  change,
  isNew,
}: VariantSectionProps & { isNew: boolean }) {
  // The hint sends people to the stock action on the variant's card, so it needs both the right to
  // see stock and a variant that already exists.
  const maySeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  return (
    <FormSection icon={Eye} title="2 · Disponibilidad">
      {maySeeStock && !isNew ? (
        <Text variant="caption" tone="muted">
          Para cambiar la receta o el stock, usa «Ingredientes y stock» en la tarjeta de esta
          presentación.
        </Text>
      ) : null}
      <SwitchRow
        label="Variante activa"
        hint="Disponible para elegir al vender el producto."
        value={fields.isActive}
        onValueChange={(isActive) => change({ isActive })}
      />
      <AllBranchesNote text="Vale para todas tus sucursales." />
    </FormSection>
  );
}
