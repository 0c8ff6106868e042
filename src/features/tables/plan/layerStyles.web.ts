import type { ViewStyle } from 'react-native';
import type { layerStyles as nativeStyles } from './layerStyles';

export const layerStyles = {
  // What is only hidden would be scrolled to when the keyboard reaches a table.
  clipped: { overflow: 'clip' } as unknown as ViewStyle,
  // Otherwise every table is painted afresh with each step of a finger.
  moving: { willChange: 'transform' } as ViewStyle,
} satisfies typeof nativeStyles;
