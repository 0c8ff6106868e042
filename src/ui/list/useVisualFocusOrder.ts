import { useRef } from 'react';
import type { View } from 'react-native';

/** The ref of the view around a list whose rows are reused. */
export const useVisualFocusOrder = (_rowIds?: string) => useRef<View>(null);
