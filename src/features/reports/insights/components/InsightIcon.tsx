/*
 * Sets an icon on a rounded square in a pale shade of its own colour. Screen readers skip it, so
 * the text beside it must carry the meaning.
 */
import { StyleSheet, View } from 'react-native';
import type { Icon } from '@/ui/icon';
import { withAlpha } from '@/ui/tokens';

export const InsightIcon = ({ icon: Glyph, color }: { icon: Icon; color: string }) => (
  <View aria-hidden style={[styles.square, { backgroundColor: withAlpha(color, 0.18) }]}>
    <Glyph size={19} color={color} />
  </View>
);

const styles = StyleSheet.create({
  square: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
  },
});
