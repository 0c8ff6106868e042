/*
 * Holds the column gap that the login steps share.
 */
import { StyleSheet } from 'react-native';
import { space } from '@/ui/tokens';

export const authStyles = StyleSheet.create({
  body: { gap: space.md },
});
