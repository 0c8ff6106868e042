/*
 * Draws one design of the gallery as a button: its picture, or its name on its main colour when it
 * has none, and below that the name, a note on what the picture shows and, for a published design,
 * its date. The card keeps no state, so the caller decides which design is active and what a press
 * does.
 */
import { StyleSheet, View } from 'react-native';
import { formatDate } from '@/core/dates/dates';
import { readableTextOn } from '@/domain/online-store/storefront/readableTextOn';
import { PressableScale, Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import type { GalleryItem } from '../galleryItems';
import { StorePicture } from './StorePicture';

type PresetCardProps = { item: GalleryItem; isActive: boolean; onPress: () => void };

export function PresetCard({ item, isActive, onPress }: PresetCardProps) {
  const { preset, version, source, isBasePreview } = item;
  // Fills the picture's box and also decides the text colour of the name that stands in for a
  // missing picture.
  const color = preset.theme.primaryColor;
  return (
    <PressableScale
      role="button"
      aria-label={`Ver diseño ${preset.name}${isActive ? ', activo' : ''}`}
      accessibilityHint="Abre la captura ampliada y las opciones para aplicar el diseño"
      aria-selected={isActive}
      onPress={onPress}
      style={[styles.card, isActive && styles.active]}
    >
      <View style={[styles.picture, { backgroundColor: color }]}>
        {source ? (
          <StorePicture source={source} />
        ) : (
          <Text style={[styles.name, { color: readableTextOn(color) }]}>{preset.name}</Text>
        )}
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {`${preset.name}${isActive ? ' · Activo' : ''}`}
        </Text>
        <Text variant="caption" tone="muted">
          {isBasePreview ? 'Vista de la plantilla base' : 'Captura con catálogo de ejemplo'}
        </Text>
        {version ? (
          <Text variant="caption" tone="faint">
            {formatDate(version.createdAt)}
          </Text>
        ) : null}
      </View>
    </PressableScale>
  );
}

/**
 * The picture is as wide as the card inside its border, 208, which at 39:92 makes it about 491
 * tall, so the 255-high box shows roughly its top half and clips the rest.
 */
const styles = StyleSheet.create({
  card: {
    width: 210,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    overflow: 'hidden',
  },
  active: {
    borderWidth: 2,
    borderColor: colors.accent,
    backgroundColor: withAlpha(colors.accent, 0.12),
  },
  picture: { height: 255, overflow: 'hidden' },
  texts: { gap: 2, padding: space.md },
  name: { fontWeight: font.weight.bold },
});
