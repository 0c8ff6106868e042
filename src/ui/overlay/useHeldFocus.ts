import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import { modality } from '@/platform/modality';

/** Keeps the keyboard focus in a view while it is open, and gives it back afterwards. */
export function useHeldFocus(view: RefObject<View | null>, isOpen: boolean) {
  useEffect(() => {
    if (isOpen && view.current) return modality.holdFocus(view.current);
  }, [isOpen, view]);
}
