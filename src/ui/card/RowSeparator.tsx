/*
 * A thin, half transparent line between rows, indented on the left by `inset`.
 */
import { View } from 'react-native';
import { colors } from '../tokens';

export function RowSeparator({ inset = 58 }: { inset?: number }) {
  return <View style={{ height: 1, marginLeft: inset, backgroundColor: `${colors.border}80` }} />;
}
