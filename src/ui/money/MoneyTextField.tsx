import { useRef, useState } from 'react';
import { TextField, type TextFieldProps } from '../text/TextField';
import {
  formatDecimalMoneyInput,
  formatMoneyInput,
  readDecimalEdit,
  readWholeEdit,
} from './moneyInput';

export type MoneyTextFieldProps = TextFieldProps & {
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
  value = '',
  onChangeText,
  groupingSeparator = '.',
  allowNegative = false,
  allowDecimals = false,
  onFocus,
  onBlur,
  onSelectionChange,
  ...rest
}: MoneyTextFieldProps) {
  const format = allowDecimals ? formatDecimalMoneyInput : formatMoneyInput;
  const shown = format(value, groupingSeparator);
  const lastText = useRef(shown);
  const caret = useCaretAtEnd(shown.length);

  const read = (text: string) => {
    // A quick second key reaches us before the field has drawn the answer to the first one.
    const previous = [shown, lastText.current];
    lastText.current = text;
    return allowDecimals
      ? readDecimalEdit(text, previous, groupingSeparator)
      : readWholeEdit(text, allowNegative);
  };

  return (
    <TextField
      keyboardType={keyboardFor(allowNegative, allowDecimals)}
      selectTextOnFocus
      {...rest}
      value={shown}
      selection={caret.selection}
      onChangeText={(text) => {
        caret.hold();
        onChangeText?.(read(text));
      }}
      onSelectionChange={(event) => {
        caret.restore(event.nativeEvent.selection);
        onSelectionChange?.(event);
      }}
      onFocus={(event) => {
        lastText.current = shown;
        caret.release();
        onFocus?.(event);
      }}
      onBlur={(event) => {
        caret.release();
        onBlur?.(event);
      }}
    />
  );
}

type Selection = { start: number; end: number };

/** From the first edit until the field is left, amounts grow and shrink at their end only. */
function useCaretAtEnd(end: number) {
  // A browser moves the caret whenever the selection is a new object, so each hold makes one.
  const [held, setHeld] = useState<object | null>(null);
  const selection = held ? selectionAt(end, held) : undefined;
  return {
    selection,
    hold: () => setHeld({}),
    release: () => setHeld(null),
    restore: ({ start, end: selectionEnd }: Selection) => {
      const isWhole = start === 0 && selectionEnd === end;
      if (isWhole && end > 0) setHeld(null);
      else if (held && (start !== end || selectionEnd !== end)) setHeld({});
    },
  };
}

const selectionAt = (end: number, _hold: object): Selection => ({ start: end, end });
