import type { FocusEvent } from 'react-native';

/** A finger gives no focus on a phone or tablet. */
export const isFromKeyboard = (_event: FocusEvent) => true;
