/*
 * Shared stack options: no header, a fade between screens, and blurred screens frozen against
 * re-rendering.
 */
import type { NativeStackNavigationOptions } from 'expo-router';
import { colors } from '@/ui/tokens';

export const SUB_APP_STACK_OPTIONS: NativeStackNavigationOptions = {
  headerShown: false,
  contentStyle: { backgroundColor: colors.bg },
  freezeOnBlur: true,
  animation: 'fade',
};
