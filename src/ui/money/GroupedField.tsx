import { useRef, useState } from 'react';
import { type Edit, editNumber } from '@/core/money/moneyInput';
import { NoCodes } from '../scanner/NoCodes';
import { TextField, type TextFieldProps } from '../text/TextField';

type GroupedFieldProps = Omit<TextFieldProps, 'onChangeText'> & {
  /** Bare digits, with "." before decimals: never the grouped text that the field shows. */
  value?: string;
  format: (value: string) => string;
  /** The value of an edited text, which was `shown` before. */
  read: (text: string, shown: string) => string;
  /** Between thousands; the decimal mark is the other one of "." and ",". */
  separator?: string;
  /** With the mark still open, the decimals stand behind a typed separator, or there are none. */
  onChangeText?: (value: string, isMarkOpen: boolean) => void;
};

/** A number that is grouped while it is typed, so that people see what was understood. */
export function GroupedField({
  value = '',
  format,
  read,
  separator,
  onChangeText,
  onFocus,
  onBlur,
  onSelectionChange,
  ...rest
}: GroupedFieldProps) {
  const shown = format(value);
  const last = useRef<Edit | null>(null);
  const allSelected = useRef<string | null>(null);
  const caret = useCaretAtEnd(shown.length);
  const [isFocused, setFocused] = useState(false);

  return (
    <>
      <TextField
        selectTextOnFocus
        {...rest}
        value={shown}
        selection={caret.selection}
        onChangeText={(text) => {
          // What takes the place of everything is read by itself.
          const isNew = allSelected.current === shown;
          allSelected.current = null;
          last.current = isNew
            ? editNumber(text, { value: '', shown: '', read, separator }, null)
            : editNumber(text, { value, shown, read, separator }, last.current);
          caret.hold();
          onChangeText?.(last.current.value, last.current.isMarkOpen);
        }}
        onSelectionChange={(event) => {
          const { start, end } = event.nativeEvent.selection;
          allSelected.current = start === 0 && end === shown.length ? shown : null;
          caret.restore(event.nativeEvent.selection);
          onSelectionChange?.(event);
        }}
        onFocus={(event) => {
          last.current = null;
          caret.release();
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          caret.release();
          setFocused(false);
          onBlur?.(event);
        }}
      />
      {isFocused ? <NoCodes /> : null}
    </>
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
