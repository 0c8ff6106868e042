/*
 * Shows the chosen template as a card and opens a sheet to compare it with the others. Browsing in
 * the sheet changes local state alone; the parent hears of a template when it is confirmed. Saving
 * the choice is left to the form around it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormSheet, PressableScale, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, font, radius, space } from '@/ui/tokens';
import { SheetAction } from './components/SheetAction';
import { StorePicture } from './components/StorePicture';
import { TemplatePreviewOptions } from './components/TemplatePreviewOptions';
import { TEMPLATE_PREVIEWS, type TemplatePreview } from './templatePreviews';

/**
 * Taken from the preview type, so the ids accepted here follow that type when it changes.
 */
type TemplateId = TemplatePreview['id'];

type TemplatePreviewPickerProps = {
  value: TemplateId;
  disabled: boolean;
  onChange: (template: TemplateId) => void;
};

/**
 * Accepts null so that "nothing compared" can be looked up like an id: no preview matches it, and
 * the result is undefined.
 */
const previewOf = (id: TemplateId | null) => TEMPLATE_PREVIEWS.find((preview) => preview.id === id);

/** The template of the website, and pictures of the others beside it. */
export function TemplatePreviewPicker({ value, disabled, onChange }: TemplatePreviewPickerProps) {
  // Null means that the sheet is closed. An id both opens it and says which template it shows, so
  // no separate flag can disagree with it.
  const [comparedId, setCompared] = useState<TemplateId | null>(null);
  const chosen = previewOf(value);
  const compared = previewOf(comparedId);
  // Without a preview for the current value there is nothing to draw. This return has to stay
  // below `useState`, since hooks must run on every render.
  if (!chosen) return null;
  return (
    <View style={styles.picker}>
      <PressableScale
        role="button"
        aria-label={`Ver vista previa de ${chosen.label}`}
        accessibilityHint="Abre las capturas para comparar plantillas sin modificar tu sitio"
        onPress={() => setCompared(value)}
        style={styles.card}
      >
        <StorePicture source={chosen.source} style={styles.picture} />
        <View style={styles.texts}>
          <Text variant="caption" tone="muted">
            Tu plantilla seleccionada
          </Text>
          <Text variant="heading">{chosen.label}</Text>
          <Text variant="caption" tone="muted">
            {chosen.description}
          </Text>
          <Text variant="caption" tone="accent" style={styles.more}>
            Ampliar y comparar →
          </Text>
        </View>
      </PressableScale>
      <Text variant="caption" tone="faint">
        Las capturas usan un catálogo de ejemplo. Tu web conservará sus colores, fotos y contenido.
      </Text>
      {compared ? (
        <ComparisonSheet
          compared={compared}
          disabled={disabled}
          onCompare={setCompared}
          onClose={() => setCompared(null)}
          onChoose={() => {
            // Confirming hands over the template being looked at, which need not differ from the
            // current one. Closing the sheet in any other way leaves `value` untouched.
            onChange(compared.id);
            setCompared(null);
          }}
        />
      ) : null}
    </View>
  );
}

/**
 * `onCompare` changes the picture and can be called many times; `onChoose` takes no id, because
 * the sheet confirms the template it is showing.
 */
type ComparisonSheetProps = {
  compared: TemplatePreview;
  disabled: boolean;
  onCompare: (template: TemplateId) => void;
  onClose: () => void;
  onChoose: () => void;
};

/**
 * Controlled from outside: it keeps no selection of its own, so a tap on an option goes up through
 * `onCompare` and returns as a new `compared`.
 */
function ComparisonSheet({
  compared,
  disabled,
  onCompare,
  onClose,
  onChoose,
}: ComparisonSheetProps) {
  // On a turned phone the row under the header would leave no room for the picture.
  const { isLow } = useBreakpoint();
  // Built once and placed in one of two spots: in the header accessory normally, at the top of the
  // body on a low screen. The two conditions on `isLow` are opposites and must remain so, or the
  // row would appear twice or not at all. In the low layout `scrollResetKey` stays undefined, so
  // picking another template does not change it while the row is part of the scrolled content.
  const options = <TemplatePreviewOptions selected={compared.id} onSelect={onCompare} />;
  return (
    <FormSheet
      fullScreen
      title="Elige viendo el diseño"
      description="Compara primero; confirma cuando encuentres tu favorito."
      headerAccessory={isLow ? undefined : <View style={styles.options}>{options}</View>}
      scrollResetKey={isLow ? undefined : compared.id}
      footer={
        <SheetAction
          title={`Usar plantilla ${compared.label}`}
          disabled={disabled}
          onPress={onChoose}
        />
      }
      onClose={onClose}
    >
      {isLow ? options : null}
      <Text variant="heading">{compared.label}</Text>
      <Text tone="muted">{compared.description}</Text>
      <StorePicture
        source={compared.source}
        alt={`Vista previa ampliada de ${compared.label}`}
        style={styles.large}
      />
      <Text variant="caption" tone="faint">
        La captura ilustra la estructura con datos de ejemplo. Al confirmar solo cambia la
        plantilla; después guarda el formulario para publicarla.
      </Text>
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  picker: { gap: space.sm },
  card: {
    flexDirection: 'row',
    gap: space.lg,
    padding: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  picture: { width: '38%', maxWidth: 150, borderRadius: radius.sm },
  texts: { flex: 1, minWidth: 0, justifyContent: 'center', gap: space.sm },
  more: { fontWeight: font.weight.bold },
  options: { paddingHorizontal: space.lg },
  large: { width: '100%', maxWidth: 560, alignSelf: 'center', borderRadius: radius.md },
});
