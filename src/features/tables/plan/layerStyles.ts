/*
 * Hides what overflows the clipped layer and adds nothing to the moving one.
 */
import type { ViewStyle } from 'react-native';

export const layerStyles: Record<'clipped' | 'moving', ViewStyle> = {
  clipped: { overflow: 'hidden' },
  moving: {},
};
