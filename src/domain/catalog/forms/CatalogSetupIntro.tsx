/*
 * Draws a tinted block with an icon, a title and a muted description beside it.
 */
import { StyleSheet, View } from 'react-native';
import { IconTile, Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type CatalogSetupIntroProps = { icon: Icon; title: string; description: string };

/** Says at the top of a catalogue form what it is for. */
export function CatalogSetupIntro({ icon, title, description }: CatalogSetupIntroProps) {
  // One colour serves twice: at full strength for the icon and at 8% opacity for the background,
  // so the two match.
  const color = useAppColor();
  return (
    <View style={[styles.block, { backgroundColor: withAlpha(color, 0.08) }]}>
      <IconTile icon={icon} tint={color} size={40} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text variant="caption" tone="muted">
          {description}
        </Text>
      </View>
    </View>
  );
}

/**
 * The texts take the width that the icon leaves, so a long description wraps inside the block.
 */
const styles = StyleSheet.create({
  block: { flexDirection: 'row', gap: space.md, padding: space.lg, borderRadius: radius.lg },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.medium },
});
