/*
 * Collects a product's tax rate and its special sale rules: minimum age, container deposit and
 * review before the kitchen. The tax rates come from a query, while the product's values belong to
 * the parent and change through partial updates. Age and deposit go up as text; their limits are
 * checked outside this section.
 */
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import { formatMeasure } from '@/core/money/money';
import { rateInForce } from '@/domain/branches/tax-rates/rateInForce';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { FormCollapsible, MoneyTextField, Select, SwitchRow, Text } from '@/ui';
import type { ProductFields } from '../productFields';

type SaleRulesSectionProps = {
  fields: ProductFields;
  change: (changes: Partial<ProductFields>) => void;
  defaultOpen?: boolean;
};

/**
 * A taxRateId of null means that the product has no rate of its own, and the placeholder then
 * names the one that applies instead.
 */
export function SaleRulesSection({ fields, change, defaultOpen }: SaleRulesSectionProps) {
  // Undefined until the rates are there. The list is empty then, and the placeholder says just
  // "Por defecto" rather than claiming that no tax applies.
  const { data: rates } = useTaxRates();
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
        placeholder={rates ? usualTax(rates) : 'Por defecto'}
        allowClear
        value={fields.taxRateId}
        options={(rates ?? []).map((rate) => ({ value: rate.id, label: labelOf(rate) }))}
        onChange={(taxRateId) => change({ taxRateId })}
      />
      <MoneyTextField
        label="Edad mínima para vender"
        placeholder="Sin restricción"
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

/** What a product without a rate of its own is charged. */
function usualTax(rates: readonly TaxRate[]) {
  // No result here means that no rate is in force, which is not the same as rates still loading:
  // those don't reach this function.
  const rate = rateInForce(rates);
  return rate ? `Por defecto: ${labelOf(rate)}` : 'Sin impuesto';
}

/**
 * Inactive rates stay among the options with a mark, so a product that still uses one can show its
 * name instead of an empty choice.
 */
const labelOf = ({ name, percentage, isActive }: TaxRate) =>
  `${name} (${formatMeasure(percentage)}%)${isActive ? '' : ' · inactiva'}`;
