/*
 * Lets people pick, replace or remove the logo, and then place it. The picked image comes from
 * useLogoPicker as a data URL and goes into the layout as it is. Place and size appear only once
 * there is a logo, and the size only for one in the middle.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui';
import { space } from '@/ui/tokens';
import type { DesignerProps } from '../designerProps';
import { useLogoPicker } from '../useLogoPicker';
import { LabelledChoice } from './LabelledChoice';

/**
 * ABOVE puts the logo over the code at a fixed size; CENTER lays it on the code itself.
 */
const PLACES = [
  { value: 'ABOVE', label: 'Arriba' },
  { value: 'CENTER', label: 'En el medio' },
] as const;

/** Percent of the code's side. */
const SIZES = [
  { value: 15, label: 'Chico' },
  { value: 22, label: 'Normal' },
  { value: 28, label: 'Grande' },
  { value: 35, label: 'Máximo' },
];

export function LogoFields({ layout, onChange }: DesignerProps) {
  const { pick, isPicking } = useLogoPicker();
  const { logoDataUrl, logoPlacement, logoScale } = layout;
  // A null means that nothing was chosen or that the picker has already told why, so the present
  // logo stays.
  const choose = async () => {
    const picked = await pick();
    if (picked) onChange({ logoDataUrl: picked });
  };
  // Removing the logo clears only the image, so the next one takes the same place and size. The
  // scale is stored as a fraction and rounded for display, because 0.28 * 100 gives
  // 28.000000000000004, which would match no option.
  return (
    <>
      <View style={styles.buttons}>
        <Button
          variant="secondary"
          size="md"
          title={isPicking ? 'Abriendo…' : logoDataUrl ? 'Cambiar logo' : 'Subir logo'}
          loading={isPicking}
          onPress={() => void choose()}
          style={styles.button}
        />
        {logoDataUrl ? (
          <Button
            variant="ghost"
            size="md"
            title="Quitar"
            onPress={() => onChange({ logoDataUrl: null })}
            style={styles.button}
          />
        ) : null}
      </View>
      {logoDataUrl ? (
        <LabelledChoice
          label="Dónde va"
          value={logoPlacement}
          options={PLACES}
          onChange={(place) => onChange({ logoPlacement: place })}
        />
      ) : null}
      {logoDataUrl && logoPlacement === 'CENTER' ? (
        <LabelledChoice
          label="Tamaño del logo"
          value={Math.round(logoScale * 100)}
          options={SIZES}
          onChange={(percent) => onChange({ logoScale: percent / 100 })}
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.sm },
  button: { flex: 1 },
});
