import { useEffect, useEffectEvent } from 'react';
import type { ScannerKeysProps } from './ScannerKeys';

/** Hears what a scanner types wherever the focus is, except in a text field. */
export function ScannerKeys({ onKey }: ScannerKeysProps) {
  const answerKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, timeStamp, repeat, ctrlKey, altKey, metaKey } = event;
    // A key that is held down repeats as fast as a scanner types.
    if (repeat || ctrlKey || altKey || metaKey || isInField(event)) return;
    if (!onKey(key, timeStamp)) return;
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

const isInField = ({ target }: Event) =>
  target instanceof Element && target.closest('input, textarea') !== null;
