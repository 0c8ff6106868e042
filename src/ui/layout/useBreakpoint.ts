import { useWindowDimensions } from 'react-native';
import { useWholeHeight } from './useWholeHeight';

/** From this window width on, there is room for two columns of content. */
export const TABLET_MIN_WIDTH = 768;

/** Lower than any phone that is held upright. */
const LOW_HEIGHT = 480;

/** Most phones and tablets are higher, even with the bars of a browser. */
const SHORT_HEIGHT = 700;

export type Breakpoint = {
  width: number;
  isPhone: boolean;
  isTablet: boolean;
  /** A turned phone, where whatever stands above or below the content takes most of the room. */
  isLow: boolean;
  /** A small phone, too, where what people decide by fits on the screen only in a smaller form. */
  isShort: boolean;
  /** The navigation stands beside the content and leaves it the greater part. */
  hasColumns: boolean;
};

export function useBreakpoint(): Breakpoint {
  const { width } = useWindowDimensions();
  const isTablet = width >= TABLET_MIN_WIDTH;
  // A keyboard on the screen changes nothing: in another layout, the field that has brought it up would be a new one.
  const height = useWholeHeight();
  const isLow = height < LOW_HEIGHT;
  const isShort = height < SHORT_HEIGHT;
  return { width, isPhone: !isTablet, isTablet, isLow, isShort, hasColumns: isTablet && !isLow };
}
