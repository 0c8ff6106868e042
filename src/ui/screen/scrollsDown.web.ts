import type { ViewStyle } from 'react-native';

/**
 * For what scrolls up and down. What gets the keyboard focus is scrolled clear of the bars that float over
 * the content's ends, and swipes to the side are left to the menu and the way back.
 */
export const scrollsDown = ({ paddingTop, paddingBottom }: ViewStyle) =>
  ({
    scrollPaddingTop: paddingTop,
    scrollPaddingBottom: paddingBottom,
    touchAction: 'pan-y',
  }) as ViewStyle;
