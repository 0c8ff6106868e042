/*
 * Lays out the branch's menu settings under a live preview: colours, layout and texts, switches,
 * and pictures. It holds no state of its own; the fields read from the form state and write
 * through `setField`, and the preview is worked out again from the same state on each render. The
 * palette and the contrast warning use the colours in effect, so inherited ones count as well.
 * Saving isn't done here.
 */
import Eye from 'lucide-react-native/icons/eye';
import ImageIcon from 'lucide-react-native/icons/image';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import Palette from 'lucide-react-native/icons/palette';
import { StyleSheet, View } from 'react-native';
import { meetsContrast } from '@/core/text/contrast';
import { ImageUploadField } from '@/domain/catalog/pictures/ImageUploadField';
import type { WebsiteConfig } from '@/domain/online-store/website/types';
import { Callout, FormSection, SwitchRow, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { BranchPalette } from '../../appearance/BranchPalette';
import { LayoutPicker } from '../../appearance/LayoutPicker';
import { StorePreview } from '../../appearance/StorePreview';
import { COLOR_KEYS, storePreviewOf } from '../storeMenuForm';
import type { StoreConfigFormState } from '../useStoreConfigFormState';

/**
 * The literal field names let one loop read and set the right switches; widened to plain strings
 * they couldn't index the form state. The order is that on screen.
 */
const SWITCHES = [
  { field: 'menuShowImages', label: 'Imágenes' },
  { field: 'menuShowDescriptions', label: 'Descripciones' },
  { field: 'menuShowPrices', label: 'Precios' },
  { field: 'menuShowBranchInfo', label: 'Info de sucursal' },
] as const;

type StoreConfigFormProps = {
  form: StoreConfigFormState;
  /**
   * May be undefined; the preview then does without the website's values.
   */
  website: WebsiteConfig | undefined;
  canManage: boolean;
  storeName: string;
};

export function StoreConfigForm({ form, website, canManage, storeName }: StoreConfigFormProps) {
  // A missing picture is kept as empty text in the form but is null for ImageUploadField, so the
  // picture fields translate in both directions.
  const { state, setField, isSaving } = form;
  // Locked during a save too, so nothing can be entered that the running save doesn't contain.
  const disabled = !canManage || isSaving;
  // Made from the form state and not from the saved record, so a change shows before it is saved.
  const preview = storePreviewOf(state, website, storeName);
  // Must follow the order of `COLOR_KEYS`, because the palette entries pair the two by index. With
  // two colours swapped here, a swatch would show one colour while its edit went to the other's
  // key.
  const inEffect = [
    preview.primary,
    preview.secondary,
    preview.accent,
    preview.background,
    preview.text,
  ];
  // The contrast is measured on the resolved text and background. A branch with no colours of its
  // own can thus get the warning from the website's pair, and changing either colour can clear it.
  // The warning doesn't block anything.
  return (
    <>
      {canManage ? null : (
        <Callout
          title="Solo lectura"
          description="Podés ver cómo está configurada la tienda, pero tu rol no puede cambiarla."
        />
      )}
      <FormSection icon={Eye} title="Así se ve tu tienda">
        <StorePreview {...preview} />
        {meetsContrast(preview.text, preview.background) ? null : (
          <Callout
            variant="warning"
            title="Tu menú va a costar de leer"
            description="El color de texto no contrasta lo suficiente con el fondo. Aclará el fondo u oscurecé el texto."
          />
        )}
      </FormSection>
      <FormSection icon={Palette} title="Colores de esta sucursal">
        <BranchPalette
          entries={COLOR_KEYS.map(({ key, label }, index) => ({
            name: label,
            value: inEffect[index] ?? '',
            override: state[key],
          }))}
          disabled={disabled}
          onChange={(index, value) => {
            // Turns the palette's index back into a form key. An index without a key is ignored,
            // and the empty text is stored as it comes, which makes the branch inherit again.
            const color = COLOR_KEYS[index];
            if (color) setField(color.key, value);
          }}
        />
      </FormSection>
      <FormSection icon={LayoutGrid} title="Diseño del menú">
        <LayoutPicker
          value={state.menuLayoutStyle}
          disabled={disabled}
          onChange={(layout) => setField('menuLayoutStyle', layout)}
        />
        <TextField
          label="Tipografía (opcional)"
          placeholder="Ej. Inter, system-ui"
          autoCapitalize="none"
          autoCorrect={false}
          editable={!disabled}
          value={state.menuFontFamily}
          onChangeText={(text) => setField('menuFontFamily', text)}
        />
        <TextField
          label="Texto del banner (opcional)"
          editable={!disabled}
          value={state.menuBannerText}
          onChangeText={(text) => setField('menuBannerText', text)}
        />
        {SWITCHES.map(({ field, label }) => (
          <SwitchRow
            key={field}
            label={label}
            value={state[field]}
            disabled={disabled}
            onValueChange={(isShown) => setField(field, isShown)}
          />
        ))}
      </FormSection>
      <FormSection icon={ImageIcon} title="Identidad">
        <View style={styles.pictures}>
          <ImageUploadField
            label="Logo"
            folder="logos"
            value={state.menuLogoUrl || null}
            disabled={disabled}
            onChange={(url) => setField('menuLogoUrl', url ?? '')}
          />
          <ImageUploadField
            label="Imagen hero"
            folder="menu-hero"
            value={state.menuHeroImageUrl || null}
            disabled={disabled}
            onChange={(url) => setField('menuHeroImageUrl', url ?? '')}
          />
        </View>
      </FormSection>
    </>
  );
}

/**
 * Wrapping puts the second picture field below the first when the row is too narrow for both.
 */
const styles = StyleSheet.create({
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xl },
});
