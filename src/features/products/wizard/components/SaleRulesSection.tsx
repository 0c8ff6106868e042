import ShieldCheck from 'lucide-react-native/icons/shield-check';
import { formatMeasure } from '@/core/money/money';
import { useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { FormCollapsible, MoneyTextField, Select, SwitchRow, Text, TextField } from '@/ui';
import type { ProductFields } from '../productFields';

type SaleRulesSectionProps = {
  fields: ProductFields;
  change: (changes: Partial<ProductFields>) => void;
  defaultOpen?: boolean;
};

export function SaleRulesSection({ fields, change, defaultOpen }: SaleRulesSectionProps) {
  const { data: rates = [] } = useTaxRates();
  return (
    <FormCollapsible
      icon={ShieldCheck}
      title="Impuesto y reglas adicionales"
      defaultOpen={defaultOpen}
    >
      <Text variant="caption" tone="muted">
        Para productos con restricción de edad, envases retornables o revisión en cocina.
      </Text>
      <Select
        label="Tasa de impuesto"
        placeholder="Sin impuesto"
        allowClear
        value={fields.taxRateId}
        options={rates.map(({ id, name, percentage }) => ({
          value: id,
          label: `${name} (${formatMeasure(percentage)}%)`,
        }))}
        onChange={(taxRateId) => change({ taxRateId })}
      />
      <TextField
        label="Edad mínima para vender"
        placeholder="Sin restricción"
        keyboardType="number-pad"
        value={fields.ageRestriction}
        onChangeText={(ageRestriction) => change({ ageRestriction })}
      />
      <MoneyTextField
        label="Depósito de envase (retornable)"
        placeholder="Sin depósito"
        value={fields.depositAmount}
        onChangeText={(depositAmount) => change({ depositAmount })}
      />
      <SwitchRow
        label="Revisar antes de mandar a cocina"
        hint="El pedido espera a que alguien lo acepte, aunque el canal esté en automático. Si un solo producto lo pide, la orden entera espera."
        value={fields.requiresConfirmation}
        onValueChange={(requiresConfirmation) => change({ requiresConfirmation })}
      />
    </FormCollapsible>
  );
}
