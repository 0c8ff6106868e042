import { useWindowDimensions } from 'react-native';

/** From this window width on, the tablet frame is drawn. */
export const TABLET_MIN_WIDTH = 768;

export type Breakpoint = { width: number; isPhone: boolean; isTablet: boolean };

export function useBreakpoint(): Breakpoint {
  const { width } = useWindowDimensions();
  const isTablet = width >= TABLET_MIN_WIDTH;
  return { width, isPhone: !isTablet, isTablet };
}
