/*
 * Draws a small pill with a category's name beside a tag icon. One tint, which `productColor`
 * derives from name and colour, paints the icon in full and the background faintly. A long name
 * shrinks and is cut to one line, so that the pill keeps within its parent's width.
 */
import Tag from 'lucide-react-native/icons/tag';
import { StyleSheet, View } from 'react-native';
import type { Category } from '@/domain/catalog/categories/types';
import { productColor, Text } from '@/ui';
import { font, radius, withAlpha } from '@/ui/tokens';

/** Its text has no tint of its own: many a category's colour is too dark to be read. */
export function CategoryPill({ category: { name, color } }: { category: Category }) {
  const tint = productColor(name, color);
  return (
    <View style={[styles.pill, { backgroundColor: withAlpha(tint, 0.12) }]}>
      <Tag size={10} color={tint} />
      <Text tone="muted" numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: radius.pill,
  },
  name: { flexShrink: 1, fontSize: 11, fontWeight: font.weight.medium },
});
