import { CatalogFormFooter } from '@/domain/catalog-forms/CatalogFormFooter';
import type { ModifierGroup } from '@/domain/modifiers/types';
import { Button, FormSheet, MoneyTextField, Text, TextField } from '@/ui';
import { ModifierOptionsPreview } from './ModifierOptionsPreview';
import { useCreateModifierGroupForm } from './useCreateModifierGroupForm';

type CreateModifierGroupSheetProps = {
  onClose: () => void;
  onUse: (group: ModifierGroup) => void;
};

/** Makes a shared group with its first options, and hands it back. */
export function CreateModifierGroupSheet({ onClose, onUse }: CreateModifierGroupSheetProps) {
  const { group, fields, change, ...form } = useCreateModifierGroupForm(onUse);
  return (
    <FormSheet
      fullScreen
      title={group?.name ?? 'Crear grupo de opciones'}
      description={
        group ? '2 · Agregá lo que podrá elegir el cliente' : '1 · Poné un nombre al grupo'
      }
      scrollResetKey={group?.id}
      footer={
        <CatalogFormFooter
          label={group ? 'Usar este grupo' : 'Crear y agregar opciones'}
          pending={form.isPending}
          error={form.error}
          onSubmit={group ? form.finish : form.createGroup}
          onClose={onClose}
        />
      }
      onClose={onClose}
    >
      {group ? (
        <>
          <ModifierOptionsPreview groupId={group.id} />
          <TextField
            label="Nueva opción"
            placeholder="Ej. Mayonesa o extra queso"
            editable={!form.isPending}
            value={fields.optionName}
            onChangeText={(optionName) => change({ optionName })}
            onSubmitEditing={form.addOption}
          />
          <MoneyTextField
            label="Recargo · 0 si está incluido"
            editable={!form.isPending}
            value={fields.surcharge}
            onChangeText={(surcharge) => change({ surcharge })}
            onSubmitEditing={form.addOption}
          />
          <Button
            title="Agregar opción"
            variant="secondary"
            loading={form.isPending}
            onPress={form.addOption}
          />
          <Text variant="caption" tone="faint">
            El grupo y cada opción se guardan al agregarlos. Cerrar no los elimina del catálogo.
            Podrás editar sus detalles desde Extras y opciones.
          </Text>
        </>
      ) : (
        <>
          <TextField
            label="Nombre del grupo"
            placeholder="Ej. Salsas o acompañamientos"
            value={fields.groupName}
            onChangeText={(groupName) => change({ groupName })}
            onSubmitEditing={form.createGroup}
          />
          <Text variant="caption" tone="muted">
            Podrás reutilizarlo en otros productos. Sus reglas se configuran para cada producto.
          </Text>
        </>
      )}
    </FormSheet>
  );
}
