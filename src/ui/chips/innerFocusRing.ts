import type { ViewStyle } from 'react-native';

/** The ring of the keyboard focus lies inside its chip, where a scrolling row can't cut it. */
export const innerFocusRing: ViewStyle = { outlineOffset: -3 };
