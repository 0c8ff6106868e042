import type { FocusEvent } from 'react-native';

/** A mouse gives focus too, and the floor must not move under it. */
export const isFromKeyboard = ({ target }: FocusEvent) =>
  (target as unknown as HTMLElement).matches(':focus-visible');
