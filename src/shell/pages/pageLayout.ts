import type { ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SCREEN_HEADER_HEIGHT } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { COMPACT_HEADER_HEIGHT } from '../header/SubAppHeader';

/** One column, also on wide screens. */
export const pageColumn: ViewStyle = { width: '100%', maxWidth: 760, alignSelf: 'center' };

/** The same for a row that reaches from edge to edge. */
export const rowColumn: ViewStyle = { ...pageColumn, paddingHorizontal: space.lg };

/** How far the header reaches down. On a turned phone it is a low one. */
export function useHeaderSpace() {
  const { top } = useSafeAreaInsets();
  const { isLow } = useBreakpoint();
  return { isLow, headerSpace: top + (isLow ? COMPACT_HEADER_HEIGHT : SCREEN_HEADER_HEIGHT) };
}
