import { use, useState } from 'react';
import type { TextInputProps } from 'react-native';
import { TypedWorkContext } from '../sheet/typedWork';
import { createBarcodeBuffer } from './createBarcodeBuffer';

/**
 * A browser tells `ScannerKeys` of every key, also of those for a field. Where nobody reads codes, they stay in
 * the field of a form, but their Enter doesn't save it.
 */
export function useTypedOnly({
  autoCapitalize,
  onKeyPress,
}: Pick<TextInputProps, 'autoCapitalize' | 'onKeyPress'>): TextInputProps {
  const isInForm = use(TypedWorkContext) !== null;
  const [scanner] = useState(() =>
    createBarcodeBuffer({ onScan: () => undefined, hasQuickEnter: true }),
  );
  if (!isInForm || autoCapitalize === 'characters') return {};
  return {
    onKeyPress(event) {
      onKeyPress?.(event);
      const { key } = event.nativeEvent;
      if (scanner.handleKey(key, event.timeStamp) && key === 'Enter') event.preventDefault();
    },
  };
}
