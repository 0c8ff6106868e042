import { useRef } from 'react';
import type { TextInputProps } from 'react-native';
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
 * the field that has the focus, and to nobody else.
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
  // Coupons, gift cards and the like are written in capitals, and may be scanned.
  if (value === undefined || autoCapitalize === 'characters') return {};

  /** Called when a line ends. `at` is the time of the key on the device, however busy the app is. */
  function isScanned(at: number) {
    const { keys, at: last } = burst.current;
    const code = keys.trim();
    const isCode = code.length >= SHORTEST_CODE && at - last <= SCANNER_PAUSE_MS;
    return isCode && handOverCode(code, at);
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
      const isLine = text.endsWith('\n') && isScanned(burst.current.at);
      onChangeText?.(isLine ? burst.current.before : text);
    },
    onSubmitEditing(event) {
      if (isScanned(event.timeStamp)) onChangeText?.(burst.current.before);
      else onSubmitEditing?.(event);
    },
  };
}
