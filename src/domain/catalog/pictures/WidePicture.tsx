/*
 * Draws a labelled picture across the full width with buttons to change and remove it, or a dashed
 * tile to add one. The address alone decides which of the two appears; progress and actions are
 * passed through unchanged. Nothing is kept here, so a new picture shows only when the caller
 * passes its address.
 */
import ImageOff from 'lucide-react-native/icons/image-off';
import ImagePlus from 'lucide-react-native/icons/image-plus';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Button, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldWidth } from '@/ui/visuals/pictureUrl';
import type { PictureProps } from './pictureProps';

export function WidePicture({ label, url, ...actions }: PictureProps) {
  return (
    <View style={styles.field}>
      <Text variant="label" tone="muted" style={styles.label}>
        {label}
      </Text>
      {url ? <ChosenPicture url={url} {...actions} /> : <EmptyTile {...actions} />}
    </View>
  );
}

/**
 * What both states share. `ChosenPicture` adds the address again without null, which the check in
 * `WidePicture` guarantees.
 */
type ActionProps = Omit<PictureProps, 'label' | 'url'>;

function ChosenPicture({ url, busy, disabled, onChoose, onRemove }: ActionProps & { url: string }) {
  // Only the change button shows the progress. The remove button relies on `disabled`, so the
  // caller must set that while it is busy, as `ImagePickerField` does.
  const isBusy = busy !== null;
  // The fallback repeats the picture's own style, so a picture that can't be loaded still takes
  // 160 points and the buttons don't move. The box is as wide as its parent, hence a constant
  // width in the request and no multiple of a size.
  return (
    <>
      <Picture
        url={cldWidth(url, 960)}
        style={styles.picture}
        fallback={
          <View style={[styles.picture, styles.missing]}>
            <ImageOff size={28} color={colors.textFaint} />
          </View>
        }
      />
      <View style={styles.buttons}>
        <Button
          title="Cambiar"
          variant="secondary"
          size="md"
          fullWidth={false}
          loading={isBusy}
          disabled={disabled}
          onPress={onChoose}
        />
        <Button
          title="Quitar"
          variant="ghost"
          size="md"
          fullWidth={false}
          disabled={disabled}
          onPress={onRemove}
        />
      </View>
    </>
  );
}

function EmptyTile({ busy, disabled, onChoose }: ActionProps) {
  const appColor = useAppColor();
  const isBusy = busy !== null;
  // The caption tells the step, such as "Abriendo fotos…" and then "Subiendo…", and falls back to
  // the invitation when `busy` is null. The accessible name stays the same throughout, with
  // `aria-busy` for the progress.
  return (
    <Pressable
      role="button"
      aria-label="Agregar imagen"
      aria-busy={isBusy}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onChoose}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      {isBusy ? (
        <ActivityIndicator color={appColor} />
      ) : (
        <ImagePlus size={26} color={colors.textMuted} />
      )}
      <Text variant="caption" tone="muted" style={styles.caption}>
        {busy ?? 'Agregar imagen'}
      </Text>
    </Pressable>
  );
}

/**
 * The empty tile is 120 high and a picture 160 plus its buttons, so the content below moves down
 * once a picture is there.
 */
const styles = StyleSheet.create({
  field: { gap: space.sm },
  label: { marginLeft: 2 },
  picture: { width: '100%', height: 160, borderRadius: radius.md, backgroundColor: colors.surface },
  missing: { alignItems: 'center', justifyContent: 'center' },
  buttons: { flexDirection: 'row', gap: space.sm },
  tile: {
    height: 120,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.controlBorder,
    backgroundColor: colors.field,
  },
  pressed: { opacity: 0.8 },
  caption: { fontWeight: font.weight.medium },
});
