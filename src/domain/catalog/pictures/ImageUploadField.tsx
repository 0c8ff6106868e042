/*
 * Shows one picture of the settings with buttons to change and remove it, or a tile to upload the
 * first one. `ImageUploadField` holds the only upload state and passes it down, so the tile and
 * the buttons are blocked together. A new address reaches the form through `onChange` once the
 * upload is done; the field keeps no copy and shows whatever `value` it is given next.
 */
import ImageOff from 'lucide-react-native/icons/image-off';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import Trash2 from 'lucide-react-native/icons/trash-2';
import Upload from 'lucide-react-native/icons/upload';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';
import { cldSquare } from '@/ui/visuals/pictureUrl';
import { useImageUpload } from './useImageUpload';

type ImageUploadFieldProps = {
  /**
   * Shown above the picture and also built into the names of the buttons: "Logo" gives "Subir
   * Logo", "Cambiar Logo" and "Quitar Logo".
   */
  label: string;
  /** The address of the picture. */
  value: string | null;
  /** Where the server keeps it. */
  folder: string;
  disabled?: boolean;
  /** Gets the address of an uploaded picture, or null to remove it. */
  onChange: (url: string | null) => void;
};

/**
 * In layout points. The picture is requested at twice this, 144, so that it stays sharp on dense
 * screens.
 */
const SIZE = 72;

/** A small picture of the settings, such as a logo. */
export function ImageUploadField({
  label,
  value,
  folder,
  disabled = false,
  onChange,
}: ImageUploadFieldProps) {
  const { pickAndUpload, isSelecting, isUploading } = useImageUpload(folder);
  // Blocks removal too. Otherwise a picture removed during an upload would come back when its
  // address arrives.
  const isBlocked = disabled || isSelecting || isUploading;
  // Without an address, as after a closed library or a failed upload, `onChange` isn't called and
  // the old picture stays. Null is sent by the remove button alone.
  const choose = async () => {
    const url = await pickAndUpload();
    if (url) onChange(url);
  };
  // Spread over the tile and the change button, which therefore do the same. `SmallButton` ignores
  // `isUploading`, and `void` drops the promise that a press handler has no use for.
  const change = { isBlocked, isUploading, onPress: () => void choose() };
  return (
    <View style={styles.field}>
      <Text variant="label" tone="muted" style={styles.label}>
        {label}
      </Text>
      {value ? (
        <View style={styles.row}>
          <ChosenPicture label={label} url={value} {...change} />
          <SmallButton label={`Cambiar ${label}`} icon={RefreshCw} {...change} />
          <SmallButton
            label={`Quitar ${label}`}
            icon={Trash2}
            color={colors.danger}
            isBlocked={isBlocked}
            onPress={() => onChange(null)}
          />
        </View>
      ) : (
        <EmptyTile label={label} {...change} />
      )}
    </View>
  );
}

type ActionProps = { label: string; isBlocked: boolean; onPress: () => void };

/**
 * Apart from `isBlocked`, because only an upload shows the spinner. While the library is open, the
 * controls are just blocked.
 */
type UploadActionProps = ActionProps & { isUploading: boolean };

function ChosenPicture({
  label,
  url,
  isBlocked,
  isUploading,
  onPress,
}: UploadActionProps & { url: string }) {
  // The veil comes after the picture and is drawn over it, so the old picture stays visible behind
  // the spinner until the new address arrives.
  return (
    <Pressable
      role="button"
      aria-label={`Cambiar ${label}`}
      aria-busy={isUploading}
      aria-disabled={isBlocked}
      disabled={isBlocked}
      onPress={onPress}
      style={styles.tile}
    >
      <Picture
        url={cldSquare(url, SIZE * 2)}
        style={styles.picture}
        fallback={<ImageOff size={22} color={colors.textFaint} />}
      />
      {isUploading ? (
        <View style={styles.veil}>
          <ActivityIndicator color={colors.text} />
        </View>
      ) : null}
    </Pressable>
  );
}

function EmptyTile({ label, isBlocked, isUploading, onPress }: UploadActionProps) {
  // Dimmed when it is disabled or the library is open, but not during an upload: the spinner then
  // keeps its full strength, though the tile is blocked all the same.
  return (
    <Pressable
      role="button"
      aria-label={`Subir ${label}`}
      aria-busy={isUploading}
      aria-disabled={isBlocked}
      disabled={isBlocked}
      onPress={onPress}
      style={[styles.tile, styles.empty, isBlocked && !isUploading && styles.blocked]}
    >
      {isUploading ? (
        <ActivityIndicator color={colors.text} />
      ) : (
        <>
          <Upload size={20} color={colors.textMuted} />
          <Text variant="caption" tone="muted">
            Subir
          </Text>
        </>
      )}
    </Pressable>
  );
}

type SmallButtonProps = ActionProps & { icon: Icon; color?: string };

/**
 * The icon is renamed to `Glyph` because JSX takes a lowercase tag for a built-in element. Of two
 * opacities the later one counts, so a blocked button shows 0.5 even if it is still pressed.
 */
function SmallButton({
  label,
  icon: Glyph,
  color = colors.text,
  isBlocked,
  onPress,
}: SmallButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={isBlocked}
      disabled={isBlocked}
      onPress={onPress}
      style={({ pressed }) => [
        styles.small,
        pressed && styles.pressed,
        isBlocked && styles.blocked,
      ]}
    >
      <Glyph size={18} color={color} />
    </Pressable>
  );
}

/**
 * The row is as high as its 72-point tile, since the buttons have 44, so the field keeps its
 * height when a picture is added or removed.
 */
const styles = StyleSheet.create({
  field: { gap: space.sm },
  label: { marginLeft: 2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  tile: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  empty: { borderWidth: 1, borderColor: colors.controlBorder },
  picture: { position: 'absolute', inset: 0, borderRadius: radius.md },
  veil: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  small: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  pressed: { opacity: 0.7 },
  blocked: { opacity: 0.5 },
});
