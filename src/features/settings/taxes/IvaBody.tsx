import { View } from 'react-native';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useBranchSettingsPatch } from '@/domain/branches/useBranchSettingsPatch';
import { taxModeOfBranch } from '@/domain/sales/cart/cartTotals';
import { Button, ChipGroup, FormSkeleton, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { SettingsLoadError } from '../terminal/SettingsLoadError';

const TAX_MODES = [
  { value: 'INCLUSIVE', label: 'IVA incluido en el precio' },
  { value: 'EXCLUSIVE', label: 'IVA se agrega' },
] as const;

/** Whether the prices of the active branch include IVA. */
export function IvaBody() {
  const { settings, isError, refetch, canEdit, isSaving, save } = useBranchSettingsPatch();
  const modeInForce = useCurrentUserStore(taxModeOfBranch);
  const { fields, change, isChanged, reset } = useRecordForm({
    taxMode: settings?.taxMode ?? modeInForce,
  });

  async function submit() {
    if (await save(fields)) reset();
  }

  if (isError) {
    return (
      <SettingsLoadError
        label="No se pudo cargar el modo de impuesto."
        onRetry={() => void refetch()}
      />
    );
  }
  if (!settings) return <FormSkeleton rows={1} />;
  return (
    <View style={{ gap: space.lg }}>
      <Text variant="caption" tone="muted">
        Cómo se muestra y calcula el IVA en los precios de esta sucursal.
      </Text>
      <ChipGroup
        label="Modo de impuesto"
        scroll
        value={fields.taxMode}
        options={TAX_MODES}
        disabled={!canEdit}
        onChange={(taxMode) => change({ taxMode })}
      />
      {canEdit && isChanged ? (
        <Button title="Guardar" loading={isSaving} onPress={() => void submit()} />
      ) : null}
    </View>
  );
}
