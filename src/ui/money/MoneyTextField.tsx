/*
 * Wraps the grouped number field for amounts of money, with or without decimals. It chooses the
 * formatter and the keyboard, passes each edited value on to the parent, and remembers one that
 * could also have been meant as thousands. A caption then spells out both readings, for as long as
 * the parent still holds that very value.
 */
import { useState } from 'react';
import {
  formatDecimalMoneyInput,
  formatMoneyInput,
  normalizeMoneyInput,
} from '@/core/money/moneyInput';
import { couldBeThousands, formatQuantity, NOT_IN_PARTS } from '@/core/text/quantity';
import { Text } from '../text/Text';
import type { TextFieldProps } from '../text/TextField';
import { colors } from '../tokens';
import { GroupedField } from './GroupedField';

type MoneyTextFieldProps = TextFieldProps & {
  /** Bare digits, with "." before decimals: never the grouped text that the field shows. */
  value?: string;
  groupingSeparator?: string;
  allowNegative?: boolean;
  allowDecimals?: boolean;
};

function keyboardFor(allowNegative: boolean, allowDecimals: boolean) {
  // The sign decides before the decimals do: on iOS neither of the two pads below has a minus key.
  if (allowNegative) return 'numeric';
  return allowDecimals ? 'decimal-pad' : 'number-pad';
}

export function MoneyTextField({
  groupingSeparator = '.',
  allowNegative = false,
  allowDecimals = false,
  onChangeText,
  ...rest
}: MoneyTextFieldProps) {
  const format = allowDecimals ? formatDecimalMoneyInput : formatMoneyInput;
  // Here "12,900" has decimals, while whoever groups with a comma means thousands.
  const [doubtful, setDoubtful] = useState<string | null>(null);
  return (
    <>
      <GroupedField
        keyboardType={keyboardFor(allowNegative, allowDecimals)}
        {...rest}
        format={(value) => format(value, groupingSeparator)}
        separator={groupingSeparator}
        allowNegative={allowNegative}
        wholeOnly={allowDecimals ? undefined : NOT_IN_PARTS}
        onChangeText={(typed) => {
          // Every edit sets or clears the doubt, so the caption goes as soon as the next value is
          // clear.
          setDoubtful(allowDecimals && couldBeThousands(typed) ? typed : null);
          onChangeText?.(typed);
        }}
      />
      {doubtful !== null && doubtful === rest.value ? (
        <Text variant="caption" aria-live="polite" style={{ color: colors.warning }}>
          {`Son $${formatQuantity(doubtful)}. Para $${formatMoneyInput(normalizeMoneyInput(doubtful))}, escribilo sin coma.`}
        </Text>
      ) : null}
    </>
  );
}
