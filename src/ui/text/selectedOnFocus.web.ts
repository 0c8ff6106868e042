import type { TextInputProps } from 'react-native';
import { isResumed } from '@/platform/modality/focusPlace';

type OnFocus = NonNullable<TextInputProps['onFocus']>;

/**
 * `selectTextOnFocus` selects a moment late in a browser. On a busy device that moment comes after the first
 * keys, and the next one replaces them: "8900" became "0".
 */
export const selectedOnFocus = (onFocus: OnFocus): TextInputProps => ({
  onFocus(event) {
    const field = event.target as unknown as HTMLInputElement;
    // The next key belongs to the number that was begun.
    if (!isResumed(field)) selectBeforeFirstKey(field);
    onFocus(event);
  },
});

function selectBeforeFirstKey(field: HTMLInputElement) {
  function select() {
    clearTimeout(timer);
    field.removeEventListener('keydown', select);
    if (document.activeElement === field) field.select();
  }
  // Not at once: a mouse still puts the caret where it was pressed.
  const timer = setTimeout(select, 0);
  field.addEventListener('keydown', select);
}
