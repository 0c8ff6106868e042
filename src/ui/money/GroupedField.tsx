import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { type Edit, editNumber } from '@/core/money/editNumber';
import { hasMinus, withoutMinus } from '@/core/money/writtenNumber';
import { NoCodes } from '../scanner/NoCodes';
import { TextField, type TextFieldProps } from '../text/TextField';
import { useUnreadNumber } from './unreadNumbers';

type GroupedFieldProps = Omit<TextFieldProps, 'onChangeText'> & {
  /** Bare digits, with "." before decimals: never the grouped text that the field shows. */
  value?: string;
  format: (value: string) => string;
  /** The value of an edited text, which was `shown` before, where it isn't read like an amount. */
  read?: (text: string, shown: string) => string;
  /** Between thousands; the decimal mark is the other one of "." and ",". */
  separator?: string;
  allowNegative?: boolean;
  /** Why it takes no decimals, if it doesn't. */
  wholeOnly?: string;
  /** What it counts, unless that is pesos. */
  unit?: string;
  /** What a typed minus does where something else on the screen tells the sign. */
  onMinus?: () => void;
  /** With the mark still open, the decimals stand behind a typed separator, or there are none. */
  onChangeText?: (value: string, isMarkOpen: boolean) => void;
};

/**
 * A number that is grouped while it is typed, so that people see what was understood. A text that is no number
 * stays as it is, with the reason, and keeps the form from being sent.
 */
export function GroupedField({
  ref,
  value = '',
  format,
  read,
  separator,
  allowNegative,
  wholeOnly,
  unit,
  onMinus,
  error,
  onChangeText,
  onFocus,
  onBlur,
  onLeave,
  onSelectionChange,
  ...rest
}: GroupedFieldProps) {
  const [edit, setEdit] = useState<Edit | null>(null);
  const written = edit?.written && edit.value === value ? edit : null;
  const shown = written?.text ?? format(value);
  const last = useRef<Edit | null>(null);
  const allSelected = useRef<string | null>(null);
  const caret = useCaretAtEnd(shown.length);
  const [isFocused, setFocused] = useState(false);
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current as TextInput);

  const problem = written?.problem;
  /** Until the next key, also where that one may solve it. */
  const sayProblem = () => written && setEdit({ ...written, isBegun: false });
  useOncePaused(written?.isBegun ? written : null, sayProblem);
  useUnreadNumber({
    problem,
    label: rest.label ?? rest.accessibilityLabel,
    fieldRef: field,
    onShown: sayProblem,
  });

  function change(typed: string) {
    const isSigned = onMinus !== undefined && hasMinus(typed);
    if (isSigned) onMinus();
    const text = isSigned ? withoutMinus(typed) : typed;
    // What takes the place of everything is read by itself.
    const isNew = allSelected.current === shown;
    allSelected.current = null;
    const before = isNew ? { value: '', shown: '' } : { value, shown: format(value) };
    const kind = { read, separator, allowNegative, wholeOnly, unit };
    const next = editNumber(text, { ...before, ...kind }, isNew ? null : last.current);
    last.current = next;
    setEdit(next);
    if (next.written) caret.release();
    else caret.hold();
    onChangeText?.(next.value, next.isMarkOpen);
  }

  return (
    <>
      <TextField
        selectTextOnFocus
        {...rest}
        ref={field}
        value={shown}
        error={problem ? (written?.isBegun ? undefined : problem) : error}
        selection={caret.selection}
        onChangeText={change}
        onSelectionChange={(event) => {
          const { start, end } = event.nativeEvent.selection;
          allSelected.current = start === 0 && end === shown.length ? shown : null;
          caret.restore(event.nativeEvent.selection);
          onSelectionChange?.(event);
        }}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        onLeave={() => {
          caret.release();
          last.current = problem ? written : null;
          if (problem) sayProblem();
          else setEdit(null);
          onLeave?.();
        }}
      />
      {isFocused ? <NoCodes /> : null}
    </>
  );
}

const TYPING_PAUSE_MS = 1500;

function useOncePaused(edit: Edit | null, run: () => void) {
  const end = useEffectEvent(run);
  useEffect(() => {
    if (!edit) return;
    const timer = setTimeout(() => end(), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [edit]);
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
