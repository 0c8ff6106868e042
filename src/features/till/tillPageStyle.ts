import type { ViewStyle } from 'react-native';
import { space } from '@/ui/tokens';

/** One column, also on wide screens. */
export const tillPageStyle: ViewStyle = {
  width: '100%',
  maxWidth: 720,
  alignSelf: 'center',
  gap: space.lg,
};
