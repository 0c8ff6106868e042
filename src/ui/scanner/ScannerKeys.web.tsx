import { useEffect, useEffectEvent, useRef } from 'react';
import type { ScannerKeysProps } from './ScannerKeys';

type Field = HTMLInputElement | HTMLTextAreaElement;

/**
 * Hears what a scanner types wherever the focus is. Only a field for codes keeps them: from any other one
 * they are taken out again.
 */
export function ScannerKeys({ onKey, isCovered }: ScannerKeysProps) {
  /** What stood in the field before the last keys that came too fast for a person. */
  const before = useRef<{ field: Field; text: string } | null>(null);
  const answerKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, timeStamp, repeat, ctrlKey, altKey, metaKey } = event;
    const field = fieldOf(event);
    // Of one code, people hear once, though the terminal and a number's field both listen.
    if (event.defaultPrevented) return;
    // A key that is held down repeats as fast as a scanner types.
    if (repeat || ctrlKey || altKey || metaKey || (field && takesCodes(field))) return;
    const isScanned = onKey(key, timeStamp);
    if (field && key !== 'Enter') {
      // Two quick keys may be a person's. Only with its Enter is a code sure to be one.
      const isFirst = !isScanned && key.length === 1;
      if (isFirst) before.current = { field, text: field.value };
      return;
    }
    // What covers the screen may take digits. Only "Enter" would press something in it.
    if (!isScanned || (isCovered && key !== 'Enter')) return;
    if (field && before.current?.field === field) write(field, before.current.text);
    // Enter would press the product that was touched last.
    event.preventDefault();
    event.stopPropagation();
  });
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => answerKey(event);
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, []);
  return null;
}

const fieldOf = ({ target }: Event) =>
  target instanceof Element ? target.closest<Field>('input, textarea') : null;

/** Coupons, gift cards and the like are written in capitals. */
const takesCodes = (field: Field) => field.autocapitalize === 'characters';

/** As if somebody had typed it. React overlooks what is only assigned to the field. */
function write(field: Field, text: string) {
  const prototype = Object.getPrototypeOf(field) as Field;
  Object.getOwnPropertyDescriptor(prototype, 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
