import { useEffect, useEffectEvent, useRef } from 'react';
import type { View } from 'react-native';
import type { PinKeys } from './usePinKeyboard';

/** Takes what is typed wherever the focus is, except in a text field. */
export function usePinKeyboard({ isWaiting, onDigit, onErase, onConfirm }: PinKeys) {
  const pad = useRef<View>(null);
  const answerKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, repeat } = event;
    if (!isWaiting) return;
    if (/^\d$/.test(key) && !repeat) onDigit(key);
    else if (key === 'Backspace') onErase();
    else if (key === 'Enter' && !repeat && !isOnButton(event)) onConfirm();
    else return;
    event.preventDefault();
  });
  useEffect(() => {
    const element = pad.current as unknown as HTMLElement;
    const onKeyDown = (event: KeyboardEvent) => {
      const hasModifier = event.ctrlKey || event.altKey || event.metaKey;
      if (hasModifier || isInField(event) || element.closest('[inert]')) return;
      answerKey(event);
    };
    // A pressed key would keep the focus, and Enter would then type it again.
    const onMouseDown = (event: MouseEvent) => {
      event.preventDefault();
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    };
    document.addEventListener('keydown', onKeyDown);
    element.addEventListener('mousedown', onMouseDown);
    return () => {
      document.removeEventListener('keydown', onKeyDown);
      element.removeEventListener('mousedown', onMouseDown);
    };
  }, []);
  return pad;
}

const isWithin = ({ target }: Event, selector: string) =>
  target instanceof Element && target.closest(selector) !== null;

const isInField = (event: Event) => isWithin(event, 'input, textarea');

const isOnButton = (event: Event) => isWithin(event, 'button, [role="button"]');
