/*
 * Offers the sales channel and the active switch of a product. It keeps no state: both controls
 * show the parent's fields and send a partial change back, and a note tells the user that the
 * settings hold for all branches.
 */
import Store from 'lucide-react-native/icons/store';
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import { ChipGroup, FormSection, SwitchRow, Text } from '@/ui';
import type { ProductFields } from '../productFields';

type PublicationSectionProps = {
  fields: ProductFields;
  /**
   * Gets one field per call, so switching a product off says nothing about its channel.
   */
  change: (changes: Partial<ProductFields>) => void;
};

export const PublicationSection = ({ fields, change }: PublicationSectionProps) => (
  <FormSection icon={Store} title="Dónde estará disponible">
    <Text variant="caption" tone="muted">
      Elegí dónde ofrecerlo. La publicación online también depende de la configuración de tu tienda.
    </Text>
    <ChipGroup
      label="Dónde se vende"
      borderWidth={1}
      value={fields.salesChannel}
      options={CHANNELS}
      onChange={(salesChannel) => change({ salesChannel })}
    />
    <SwitchRow
      label="Producto activo"
      hint="Desactivalo para ocultarlo de la venta sin borrarlo."
      value={fields.isActive}
      onValueChange={(isActive) => change({ isActive })}
    />
    <AllBranchesNote text="Vale para todas tus sucursales." />
  </FormSection>
);

/**
 * BOTH is also what NEW_PRODUCT starts with, so a new product has a chip selected from the
 * beginning.
 */
const CHANNELS = [
  { value: 'BOTH', label: 'Local y Online' },
  { value: 'POS', label: 'Solo Local' },
  { value: 'COMMERCE', label: 'Solo Online' },
] as const;
