import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { View } from 'react-native';
import { createBarcodeBuffer } from '../scanner/createBarcodeBuffer';
import { refuseCode } from '../scanner/refuseCode';
import type { PinKeys } from './usePinKeyboard';

/**
 * Takes what is typed wherever the focus is, except in a text field. A scanner types, too, and only its Enter
 * shows that: the code is taken out again, and nothing is sent.
 */
export function usePinKeyboard(keys: PinKeys) {
  const pad = useRef<View>(null);
  const beforeCode = useRef('');
  const [scanner] = useState(() =>
    createBarcodeBuffer({ onScan: refuseCode, hasQuickEnter: true }),
  );
  /** Answers whether the key is for nobody else. */
  function answerKey(event: KeyboardEvent) {
    const { key, repeat, timeStamp } = event;
    const { isWaiting, digits, onDigit, onErase, onConfirm, onRestore } = keys;
    // A key that is held down repeats as fast as a scanner types.
    const isScanned = !repeat && scanner.handleKey(key, timeStamp);
    if (key === 'Enter' && isScanned) {
      onRestore(beforeCode.current);
      return true;
    }
    if (key.length === 1 && !isScanned) beforeCode.current = digits;
    if (!isWaiting) return isCharacter(key);
    if (/^\d$/.test(key) && !repeat) onDigit(key);
    else if (key === 'Backspace') onErase();
    else if (key === 'Enter' && !repeat && !isOnButton(event)) onConfirm();
    else return isCharacter(key);
    return true;
  }
  const answerLatest = useEffectEvent(answerKey);
  useEffect(() => {
    const element = pad.current as unknown as HTMLElement;
    const onKeyDown = (event: KeyboardEvent) => {
      const hasModifier = event.ctrlKey || event.altKey || event.metaKey;
      if (hasModifier || isInField(event) || element.closest('[inert]')) return;
      if (!answerLatest(event)) return;
      event.preventDefault();
      event.stopPropagation();
    };
    // A pressed key would keep the focus, and Enter would then type it again.
    const onMouseDown = (event: MouseEvent) => {
      event.preventDefault();
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    };
    // Before the terminal's scanner, which would show a code that was typed quickly.
    window.addEventListener('keydown', onKeyDown, true);
    element.addEventListener('mousedown', onMouseDown);
    return () => {
      window.removeEventListener('keydown', onKeyDown, true);
      element.removeEventListener('mousedown', onMouseDown);
    };
  }, []);
  return pad;
}

/** The space bar presses the button that has the focus. */
const isCharacter = (key: string) => key.length === 1 && key !== ' ';

const isWithin = ({ target }: Event, selector: string) =>
  target instanceof Element && target.closest(selector) !== null;

const isInField = (event: Event) => isWithin(event, 'input, textarea');

const isOnButton = (event: Event) => isWithin(event, 'button, [role="button"]');
