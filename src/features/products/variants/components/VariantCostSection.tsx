/*
 * Edits a variant's optional cost inside a collapsible section, passing the typed text up through
 * change. It starts open if the cost field holds text, so a recorded cost is not hidden behind a
 * closed header.
 */
import Coins from 'lucide-react-native/icons/coins';
import { FormCollapsible, MoneyTextField, Text } from '@/ui';
import type { VariantSectionProps } from './variantSectionProps';

export const VariantCostSection = ({ fields, change }: VariantSectionProps) => (
  <FormCollapsible icon={Coins} title="Costo · opcional" defaultOpen={fields.cost !== ''}>
    <MoneyTextField
      label="Costo de esta variante"
      placeholder="Sin costo registrado"
      value={fields.cost}
      onChangeText={(cost) => change({ cost })}
    />
    <Text variant="caption" tone="muted">
      Lo que te cuesta esta presentación. Es distinto de su precio de venta.
    </Text>
  </FormCollapsible>
);
