import type { ViewStyle } from 'react-native';

/** Scrolls what gets the keyboard focus clear of the bars that float over the content's ends. */
export const focusMargins = ({ paddingTop, paddingBottom }: ViewStyle) =>
  ({ scrollPaddingTop: paddingTop, scrollPaddingBottom: paddingBottom }) as ViewStyle;
