import { StyleSheet, View } from 'react-native';
import { Text } from '../text/Text';
import { font, radius, space } from '../tokens';

/** `color` is a "#RRGGBB" text. */
export function Badge({ label, color }: { label: string; color?: string }) {
  return (
    <View style={[styles.pill, color !== undefined && { backgroundColor: `${color}22` }]}>
      <Text
        variant="caption"
        numberOfLines={1}
        style={[styles.label, color !== undefined && { color }]}
      >
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexShrink: 1,
    alignSelf: 'center',
    paddingHorizontal: space.md,
    paddingVertical: 3,
    borderRadius: radius.pill,
    // Also stands out on a card, which has a colour of its own.
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  label: { fontWeight: font.weight.bold },
});
