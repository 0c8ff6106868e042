/*
 * Shows one design over the full screen, with its description, its three main colours and its
 * whole picture, and offers to apply it. The sheet does no work of its own: the caller applies the
 * design and reports progress back through the flags, which decide whether the button can be
 * pressed and whether the sheet may close. Unsaved changes block applying and bring up a notice
 * that says why.
 */
import { StyleSheet, View } from 'react-native';
import { Callout, FormSheet, Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';
import type { GalleryItem } from '../galleryItems';
import { SheetAction } from './SheetAction';
import { StorePicture } from './StorePicture';

type PresetPreviewSheetProps = {
  item: GalleryItem;
  active: boolean;
  /**
   * Disables the button without a sign of progress, while `applying` makes it show as loading and
   * also holds the sheet open.
   */
  busy: boolean;
  applying: boolean;
  /** The website has changes that are not saved, which the design would touch. */
  dirty: boolean;
  onApply: () => void;
  onClose: () => void;
};

export function PresetPreviewSheet({
  item,
  active,
  busy,
  applying,
  dirty,
  onApply,
  onClose,
}: PresetPreviewSheetProps) {
  const { preset, source, isBasePreview } = item;
  // Only these three become swatches, so colours in the theme's overrides don't show. The swatches
  // are keyed by field name because two colours can be equal, as in Bistró, where the primary and
  // the accent are both #713340.
  const { primaryColor, secondaryColor, accentColor } = preset.theme;
  return (
    <FormSheet
      fullScreen
      title={preset.name}
      description={isBasePreview ? 'Referencia de la plantilla base' : 'Vista previa del diseño'}
      footer={
        <SheetAction
          title={active ? 'Reaplicar este diseño' : 'Aplicar este diseño'}
          loading={applying}
          disabled={busy || dirty}
          onPress={onApply}
        />
      }
      onClose={() => {
        // A request to close is dropped while the design is being applied, so the sheet stays
        // until the caller clears `applying`.
        if (!applying) onClose();
      }}
    >
      {dirty ? (
        <Callout
          title="Guarda tus cambios antes de aplicar"
          description="Guarda los cambios pendientes de tu sitio y vuelve a elegir el diseño."
        />
      ) : null}
      <Text>{preset.description}</Text>
      <Text variant="caption" tone="muted">
        {isBasePreview
          ? 'La captura muestra la plantilla base. Los colores y bloques de esta versión pueden variar.'
          : 'Nombre, platos, fotos y precios de ejemplo. Tu sitio usará los datos de tu negocio.'}
      </Text>
      <View style={styles.swatches}>
        {Object.entries({ primaryColor, secondaryColor, accentColor }).map(([name, color]) => (
          <View
            key={name}
            accessible
            role="img"
            aria-label={`Color ${color}`}
            style={[styles.swatch, { backgroundColor: color }]}
          />
        ))}
      </View>
      {source ? (
        <StorePicture
          source={source}
          alt={`Vista de ejemplo del diseño ${preset.name}`}
          style={styles.picture}
        />
      ) : null}
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  swatches: { flexDirection: 'row', gap: space.sm },
  swatch: {
    width: 28,
    height: 28,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
  },
  picture: { width: '100%', maxWidth: 560, alignSelf: 'center', borderRadius: radius.md },
});
