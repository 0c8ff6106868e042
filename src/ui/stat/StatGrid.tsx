/*
 * Lays its children out in rows that wrap, with one gap both ways.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { space } from '../tokens';

export function StatGrid({ children }: { children?: ReactNode }) {
  return <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: space.md }}>{children}</View>;
}
