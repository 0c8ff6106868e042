/*
 * Reads the element's inner width, without its borders; 0 without a view.
 */
import type { View } from 'react-native';

export const widthOf = (view: View | null) =>
  (view as unknown as HTMLElement | null)?.clientWidth ?? 0;
