import { View } from 'react-native';
import { useIsReadOnly } from '@/core/permissions/accessLevels';
import { Callout, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { SquarePicture } from './SquarePicture';
import type { UploadFile } from './uploadFile';
import { useImageUpload } from './useImageUpload';
import { WidePicture } from './WidePicture';

type ImagePickerFieldProps = {
  /** Where the server keeps the picture. */
  folder?: string;
  label?: string;
  /** A tile without a label, as for the photo of a product. */
  square?: boolean;
} & (UploadedPicture | DeferredPicture);

/** Sent at once: the form gets the public address. */
type UploadedPicture = {
  deferred?: false;
  value: string | null;
  onChange: (url: string | null) => void;
  /** For a form that must not be saved without the picture that is on its way. */
  onUploading?: (isUploading: boolean) => void;
};

/** Kept until the form sends it, with `imageForm`. */
type DeferredPicture = {
  deferred: true;
  /** The address of the picture that the server has, or the one chosen since. */
  value: string | UploadFile | null;
  onChange: (file: UploadFile | null) => void;
};

export function ImagePickerField({
  folder,
  label = 'Imagen',
  square = false,
  ...picture
}: ImagePickerFieldProps) {
  const { pick, pickAndUpload, isSelecting, isUploading, error } = useImageUpload(folder);
  const isReadOnly = useIsReadOnly();
  const { value } = picture;
  const isWaiting = value !== null && typeof value === 'object';

  const choose = async () => {
    if (picture.deferred) {
      const file = await pick();
      if (file) picture.onChange(file);
    } else {
      picture.onUploading?.(true);
      const url = await pickAndUpload();
      picture.onUploading?.(false);
      if (url) picture.onChange(url);
    }
  };

  const Picture = square ? SquarePicture : WidePicture;
  return (
    <View style={{ gap: space.sm }}>
      <Picture
        label={label}
        url={isWaiting ? value.uri : value}
        busy={isSelecting ? 'Abriendo fotos…' : isUploading ? 'Subiendo…' : null}
        disabled={isReadOnly || isSelecting || isUploading}
        onChoose={() => void choose()}
        onRemove={() => picture.onChange(null)}
      />
      {isWaiting ? (
        <Text variant="caption" tone="muted" style={square && { textAlign: 'center' }}>
          Foto pendiente: se adjunta después de guardar los datos del producto.
        </Text>
      ) : null}
      {error ? (
        <Callout
          variant="danger"
          title={error.title}
          description={
            error.description ?? 'La foto anterior se conserva. Podés volver a intentarlo.'
          }
        />
      ) : null}
    </View>
  );
}
