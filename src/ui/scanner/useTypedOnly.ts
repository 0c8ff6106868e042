import { use, useRef } from 'react';
import type { TextInputProps } from 'react-native';
import { TypedWorkContext } from '../sheet/typedWork';
import { handOverCode } from './codesInFields';

type Typing = Pick<
  TextInputProps,
  'value' | 'autoCapitalize' | 'onChange' | 'onChangeText' | 'onSubmitEditing'
>;

/** Nobody types that fast, or that much of it. */
const SCANNER_PAUSE_MS = 35;
const SHORTEST_CODE = 4;

/**
 * Takes out of a field what a scanner has typed into it, and hands it over as a code. Android gives keys to
 * the field that has the focus, and to nobody else. Where nobody reads codes, they stay in the field of a form,
 * but their Enter doesn't save it.
 */
export function useTypedOnly({
  value,
  autoCapitalize,
  onChange,
  onChangeText,
  onSubmitEditing,
}: Typing): Typing {
  /** The last keys that came too fast for a person, and what stood in the field before. */
  const burst = useRef({ before: '', keys: '', at: 0 });
  const isInForm = use(TypedWorkContext) !== null;
  // Coupons, gift cards and the like are written in capitals, and may be scanned.
  if (value === undefined || autoCapitalize === 'characters') return {};

  /** What came before the Enter at this time, which is that of the key on the device, however busy the app is. */
  function codeAt(at: number) {
    const { keys, at: last } = burst.current;
    const code = keys.trim();
    return code.length >= SHORTEST_CODE && at - last <= SCANNER_PAUSE_MS ? code : null;
  }

  return {
    onChange(event) {
      const { timeStamp: at, nativeEvent } = event;
      const { before, keys, at: last } = burst.current;
      const isOn = at - last <= SCANNER_PAUSE_MS;
      // The field may group or cut what it shows, but each key is first added to its end.
      const key = nativeEvent.text.slice(-1);
      burst.current = { before: isOn ? before : value, keys: isOn ? keys + key : key, at };
      onChange?.(event);
    },
    onChangeText(text) {
      const { at, before } = burst.current;
      const code = text.endsWith('\n') ? codeAt(at) : null;
      onChangeText?.(code && handOverCode(code, at) ? before : text);
    },
    onSubmitEditing(event) {
      const code = codeAt(event.timeStamp);
      if (code && handOverCode(code, event.timeStamp)) onChangeText?.(burst.current.before);
      else if (!code || !isInForm) onSubmitEditing?.(event);
    },
  };
}
