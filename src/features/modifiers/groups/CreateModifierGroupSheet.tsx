/*
 * Walks the user through making a modifier group in two steps inside one sheet: first its name,
 * then its options. The hook holds the fields, the pending and failure state and the created
 * group. Whether that group exists decides the step, and with it the title, the description, the
 * footer's action and the body. The group and its options are stored along the way, so closing
 * during the second step leaves them in the catalog.
 */
import { CatalogFormFooter } from '@/domain/catalog/forms/CatalogFormFooter';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { Button, FormSheet, MoneyTextField, Text, TextField } from '@/ui';
import { ModifierOptionsPreview } from './ModifierOptionsPreview';
import { useCreateModifierGroupForm } from './useCreateModifierGroupForm';

type CreateModifierGroupSheetProps = {
  /**
   * Called on closing without choosing the group, also after it was created.
   */
  onClose: () => void;
  /** Receives the new group, which has at least one option by then. */
  onUse: (group: ModifierGroup) => void;
};

/** Makes a shared group with its first options in the middle of something else. */
export function CreateModifierGroupSheet({ onClose, onUse }: CreateModifierGroupSheetProps) {
  // `onUse` goes to the hook and is not called here, so the last button reaches it through
  // `form.finish`. `group` is split off because it picks the step, and the steps get the rest.
  const { group, ...form } = useCreateModifierGroupForm(onUse);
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
          failure={form.failure}
          onSubmit={group ? form.finish : form.createGroup}
          onClose={onClose}
        />
      }
      onClose={onClose}
    >
      {group ? <OptionsStep groupId={group.id} form={form} /> : <NameStep form={form} />}
    </FormSheet>
  );
}

/**
 * Without `group`, so that a step can't read one that may be missing. The options step gets the id
 * as a definite string instead.
 */
type Form = Omit<ReturnType<typeof useCreateModifierGroupForm>, 'group'>;

/**
 * Submitting from the keyboard runs the same action as the footer button in this step.
 */
const NameStep = ({ form }: { form: Form }) => (
  <>
    <TextField
      label="Nombre del grupo"
      placeholder="Ej. Salsas o acompañamientos"
      autoFocus
      value={form.fields.groupName}
      onChangeText={(groupName) => form.change({ groupName })}
      onSubmitEditing={form.createGroup}
    />
    <Text variant="caption" tone="muted">
      Podrás reutilizarlo en otros productos. Sus reglas se configuran para cada producto.
    </Text>
  </>
);

/**
 * Both fields and the button run the same add action, so an option can be sent from the name or
 * from the surcharge. The inputs are locked while something is pending, which keeps the typed
 * values from changing under a running save. The preview above them gets just the group id.
 */
function OptionsStep({ groupId, form }: { groupId: string; form: Form }) {
  // `isPending` is the same flag that the footer uses, so adding an option also marks the footer's
  // button as pending.
  const { fields, addedCount, isPending } = form;
  return (
    <>
      <ModifierOptionsPreview groupId={groupId} />
      <TextField
        // A new one takes the focus after every option, so that the next can be typed at once.
        key={addedCount}
        autoFocus
        label="Nueva opción"
        placeholder="Ej. Mayonesa o extra queso"
        editable={!isPending}
        value={fields.optionName}
        onChangeText={(optionName) => form.change({ optionName })}
        onSubmitEditing={form.addOption}
      />
      <MoneyTextField
        label="Recargo · 0 si está incluido"
        editable={!isPending}
        value={fields.surcharge}
        onChangeText={(surcharge) => form.change({ surcharge })}
        onSubmitEditing={form.addOption}
      />
      <Button
        title="Agregar opción"
        variant="secondary"
        sendsTyped
        loading={isPending}
        onPress={form.addOption}
      />
      <Text variant="caption" tone="faint">
        El grupo y cada opción se guardan al agregarlos. Cerrar no los elimina del catálogo. Podrás
        editar sus detalles desde Extras y opciones.
      </Text>
    </>
  );
}
