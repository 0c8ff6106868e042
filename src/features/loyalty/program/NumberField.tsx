import { MoneyTextField, QuantityField } from '@/ui';

type NumberFieldProps = {
  label: string;
  /** Bare, as the form holds it: "1000" or "1.5". */
  value: string;
  onChange: (value: string) => void;
  /** What it counts, if that isn't pesos: "10%" and "30 días" are what people write. */
  unit?: string;
  disabled?: boolean;
  /** What is counted in whole ones needs none. */
  decimals?: boolean;
  /** Pesos, also parts of one: a point may be worth less. */
  money?: boolean;
};

export function NumberField({
  label,
  value,
  onChange,
  unit = '',
  disabled = false,
  decimals = false,
  money = false,
}: NumberFieldProps) {
  const field = { label, value, editable: !disabled, onChangeText: onChange };
  return money ? (
    <MoneyTextField allowDecimals {...field} />
  ) : (
    <QuantityField unit={unit} inParts={decimals} {...field} />
  );
}
