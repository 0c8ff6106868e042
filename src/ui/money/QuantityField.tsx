import { useRef, useState } from 'react';
import { formatDecimalMoneyInput } from '@/core/money/moneyInput';
import {
  isWhole,
  NOT_IN_PARTS,
  plainQuantity,
  quantityKind,
  readQuantity,
} from '@/core/text/quantity';
import type { TextFieldProps } from '../text/TextField';
import { GroupedField } from './GroupedField';

type QuantityFieldProps = TextFieldProps & {
  /** As `readQuantity` holds it; `plainQuantity` makes of it what is sent. */
  value: string;
  /** Tells whether it has decimals. */
  unit: string;
  /** Pieces that are also used in parts, like half a lemon. */
  inParts?: boolean;
};

export function QuantityField({
  value,
  unit,
  inParts = false,
  error,
  onChangeText,
  onFocus,
  onBlur,
  ...rest
}: QuantityFieldProps) {
  const kind = quantityKind(unit, inParts);
  const hasDecimals = kind !== 'pieces';
  // While somebody types, "1.0" may still become a thousand.
  const [isTyping, setTyping] = useState(false);
  const latest = useRef<string | null>(null);
  const change = (typed: string) => {
    latest.current = typed;
    onChangeText?.(typed);
  };
  return (
    <GroupedField
      keyboardType={hasDecimals ? 'decimal-pad' : 'number-pad'}
      {...rest}
      value={value}
      error={error ?? (hasDecimals || isTyping || isWhole(value) ? undefined : NOT_IN_PARTS)}
      format={formatDecimalMoneyInput}
      read={(text, shown) => readQuantity(text, shown, kind)}
      onChangeText={change}
      onFocus={(event) => {
        setTyping(true);
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setTyping(false);
        // "1,000" could pass for a thousand. A key that isn't drawn yet is not to be lost.
        const plain = plainQuantity(value);
        if (latest.current === value && plain !== value) change(plain);
        onBlur?.(event);
      }}
    />
  );
}
