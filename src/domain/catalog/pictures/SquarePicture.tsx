/*
 * Draws the photo of a product as a square tile that is itself the button to choose one, with a
 * button below to remove it. It holds no state: the address, the progress and both actions come
 * from the caller, who also decides when the tile is disabled.
 */
import Camera from 'lucide-react-native/icons/camera';
import ImageOff from 'lucide-react-native/icons/image-off';
import ImagePlus from 'lucide-react-native/icons/image-plus';
import Pencil from 'lucide-react-native/icons/pencil';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Button, Text, useAppColor } from '@/ui';
import { PressableScale } from '@/ui/motion/PressableScale';
import { colors, font, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';
import type { PictureProps } from './pictureProps';

/**
 * The tile's side in layout points; the picture is requested at twice this, 304.
 */
const SIZE = 152;

/**
 * `label` is left out on purpose of the layout: the tile shows none, and its accessible name
 * speaks of the product's photo in fixed words.
 */
export function SquarePicture({ url, busy, disabled, onChoose, onRemove }: PictureProps) {
  // Only whether something goes on counts here. The words in `busy` aren't shown, as the spinner
  // stands for them.
  const isBusy = busy !== null;
  // Later children lie on top: the veil covers the picture or the invitation, and the badge stays
  // clear above the veil. The remove button is outside the pressable, so that pressing it doesn't
  // open the library as well.
  return (
    <View style={styles.field}>
      <PressableScale
        role="button"
        aria-label={url ? 'Cambiar foto del producto' : 'Agregar foto del producto'}
        aria-busy={isBusy}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onChoose}
        style={styles.tile}
      >
        {url ? (
          <Picture
            url={cldSquare(url, SIZE * 2)}
            style={styles.picture}
            fallback={<ImageOff size={32} color={colors.textFaint} />}
          />
        ) : (
          <>
            <ImagePlus size={32} color={colors.textMuted} />
            <Text variant="caption" tone="muted" style={styles.caption}>
              Agregar imagen
            </Text>
          </>
        )}
        {isBusy ? (
          <View style={styles.veil}>
            <ActivityIndicator color={colors.text} />
          </View>
        ) : null}
        <Badge isChange={url !== null} />
      </PressableScale>
      {url ? (
        <Button
          title="Quitar foto"
          variant="ghost"
          size="md"
          fullWidth={false}
          disabled={disabled}
          onPress={onRemove}
        />
      ) : null}
    </View>
  );
}

function Badge({ isChange }: { isChange: boolean }) {
  const appColor = useAppColor();
  const Glyph = isChange ? Pencil : Camera;
  return (
    <View style={[styles.badge, { backgroundColor: appColor }]}>
      <Glyph size={16} color={colors.bg} />
    </View>
  );
}

/**
 * The picture and the veil lie inside the tile's border of 1, so their radius is 23 where the tile
 * has 24. The badge reaches 6 points over the corner, and its border in the background colour cuts
 * it out of the tile.
 */
const styles = StyleSheet.create({
  field: { alignItems: 'center', gap: space.sm },
  tile: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: colors.controlBorder,
    backgroundColor: colors.field,
  },
  picture: { position: 'absolute', inset: 0, borderRadius: 23 },
  caption: { fontWeight: font.weight.medium },
  veil: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  badge: {
    position: 'absolute',
    right: -6,
    bottom: -6,
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
    borderWidth: 3,
    borderColor: colors.bg,
  },
});
