/*
 * Draws the photos that back a refund as a strip that scrolls sideways, ending in a tile that adds
 * another. It holds no state: the urls, the upload flag and both actions come from the evidence
 * object of the parent, so a photo shows up or goes once that object's urls change. While an
 * upload runs, the add tile is disabled and spins, but photos can still be taken off. Whether
 * photos are required changes just the label here; nothing in the strip blocks the refund.
 */
import ImageOff from 'lucide-react-native/icons/image-off';
import ImagePlus from 'lucide-react-native/icons/image-plus';
import X from 'lucide-react-native/icons/x';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';
import type { Evidence } from './useEvidence';

/**
 * Side of a tile, shared by the photos and the add button so that they line up in the strip.
 */
const SIZE = 72;

export function RefundEvidence({ evidence }: { evidence: Evidence }) {
  const { urls, isRequired, isUploading, add, remove } = evidence;
  return (
    <View style={styles.evidence}>
      <Text variant="label" tone="muted" style={styles.label}>
        {`Evidencia ${isRequired ? '(obligatoria)' : '(opcional)'}`}
      </Text>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.strip}
      >
        {urls.map((url) => (
          <Photo key={url} url={url} onRemove={() => remove(url)} />
        ))}
        <Pressable
          role="button"
          aria-label="Agregar foto"
          aria-disabled={isUploading}
          aria-busy={isUploading}
          disabled={isUploading}
          onPress={() => void add()}
          style={({ pressed }) => [
            styles.tile,
            styles.empty,
            (pressed || isUploading) && styles.dimmed,
          ]}
        >
          {isUploading ? (
            <ActivityIndicator color={colors.text} />
          ) : (
            <ImagePlus size={22} color={colors.textMuted} />
          )}
        </Pressable>
      </ScrollView>
    </View>
  );
}

/**
 * The picture is asked for at twice the tile's side, 72 × 2 = 144, to stay sharp on dense screens.
 * It lies absolutely over the whole tile, so the remove button has to come after it to be drawn on
 * top.
 */
const Photo = ({ url, onRemove }: { url: string; onRemove: () => void }) => (
  <View style={styles.tile}>
    <Picture
      url={cldSquare(url, SIZE * 2)}
      style={styles.picture}
      fallback={<ImageOff size={22} color={colors.textFaint} />}
    />
    <Pressable
      role="button"
      aria-label="Quitar foto"
      hitSlop={8}
      onPress={onRemove}
      style={({ pressed }) => [styles.remove, pressed && styles.dimmed]}
    >
      <X size={16} color={colors.text} />
    </Pressable>
  </View>
);

const styles = StyleSheet.create({
  evidence: { gap: space.sm },
  label: { marginLeft: 2 },
  strip: { gap: space.sm },
  tile: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  empty: { borderWidth: 1, borderColor: colors.controlBorder },
  dimmed: { opacity: 0.5 },
  picture: { position: 'absolute', inset: 0, borderRadius: radius.md },
  remove: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
});
