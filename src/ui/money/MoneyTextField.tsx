import { formatDecimalMoneyInput, formatMoneyInput } from '@/core/money/moneyInput';
import { NOT_IN_PARTS } from '@/core/text/quantity';
import type { TextFieldProps } from '../text/TextField';
import { GroupedField } from './GroupedField';

type MoneyTextFieldProps = TextFieldProps & {
  /** Bare digits, with "." before decimals: never the grouped text that the field shows. */
  value?: string;
  groupingSeparator?: string;
  allowNegative?: boolean;
  allowDecimals?: boolean;
};

function keyboardFor(allowNegative: boolean, allowDecimals: boolean) {
  if (allowNegative) return 'numeric';
  return allowDecimals ? 'decimal-pad' : 'number-pad';
}

export function MoneyTextField({
  groupingSeparator = '.',
  allowNegative = false,
  allowDecimals = false,
  ...rest
}: MoneyTextFieldProps) {
  const format = allowDecimals ? formatDecimalMoneyInput : formatMoneyInput;
  return (
    <GroupedField
      keyboardType={keyboardFor(allowNegative, allowDecimals)}
      {...rest}
      format={(value) => format(value, groupingSeparator)}
      separator={groupingSeparator}
      allowNegative={allowNegative}
      wholeOnly={allowDecimals ? undefined : NOT_IN_PARTS}
    />
  );
}
