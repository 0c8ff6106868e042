import { StyleSheet, View } from 'react-native';
import { useAppControlColors } from '../appColor';
import type { Icon } from '../icon';
import { radius, withAlpha } from '../tokens';

/** The tile beside a section's title; without an icon it keeps the title's place. */
export function SectionIcon({ icon: Glyph }: { icon?: Icon }) {
  const { accent } = useAppControlColors();
  if (!Glyph) return <View style={styles.tile} />;
  return (
    <View aria-hidden style={[styles.tile, { backgroundColor: withAlpha(accent, 0.12) }]}>
      <Glyph size={15} color={accent} />
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    width: 28,
    height: 28,
    borderRadius: radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
