import { useRef } from 'react';
import type { View } from 'react-native';

export type PinKeys = {
  /** Whether the keypad takes keys now. */
  isWaiting: boolean;
  /** What was typed so far. */
  digits: string;
  onDigit: (digit: string) => void;
  onErase: () => void;
  onConfirm: () => void;
  /** Takes back what was no person's. */
  onRestore: (digits: string) => void;
};

/** The ref of the keypad. Android hands keys to text fields only; there they move between the keys. */
export const usePinKeyboard = (_keys: PinKeys) => useRef<View>(null);
