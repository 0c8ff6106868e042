import type { ViewStyle } from 'react-native';
import { space } from '@/ui/tokens';

/** One column, also on wide screens. */
export const historyColumn: ViewStyle = {
  width: '100%',
  maxWidth: 760,
  alignSelf: 'center',
  paddingHorizontal: space.lg,
};
