import type { ViewStyle } from 'react-native';

/** A keyboard that covers the focused field is `keyboardFocusClearance`'s matter. */
export const scrollsDown = (_content: ViewStyle): ViewStyle | undefined => undefined;
