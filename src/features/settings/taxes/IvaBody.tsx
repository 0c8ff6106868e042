/*
 * Lets the user choose whether prices include IVA, or shows an error with a retry when the
 * settings failed to load. Changes stay in the form until "Guardar" is pressed, and that button
 * exists just while something differs.
 */
import { View } from 'react-native';
import { Button, ChipGroup, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { SettingsLoadError } from '../terminal/SettingsLoadError';
import type { IvaForm } from './useIvaForm';

const TAX_MODES = [
  { value: 'INCLUSIVE', label: 'IVA incluido en el precio' },
  { value: 'EXCLUSIVE', label: 'IVA se agrega' },
] as const;

export function IvaBody({ form }: { form: IvaForm }) {
  const { fields, change, isChanged, save } = form;
  // Until `settings` arrives no chip is selected and none can be pressed, so the form's starting
  // value is not mistaken for the saved one.
  const { settings, isError, refetch, canEdit, isSaving } = form.query;
  if (isError) {
    return (
      <SettingsLoadError
        label="No se pudo cargar el modo de impuesto."
        onRetry={() => void refetch()}
      />
    );
  }
  return (
    <View style={{ gap: space.lg }}>
      <Text variant="caption" tone="muted">
        Cómo se muestra y calcula el IVA en los precios de esta sucursal.
      </Text>
      <ChipGroup
        label="Modo de impuesto"
        scroll
        value={settings ? fields.taxMode : null}
        options={TAX_MODES}
        disabled={!canEdit || !settings}
        onChange={(taxMode) => change({ taxMode })}
      />
      {isChanged ? <Button title="Guardar" loading={isSaving} onPress={() => void save()} /> : null}
    </View>
  );
}
