/*
 * Shows the form that creates a tax rate, or edits and deletes the one it is given. useTaxRateForm
 * holds the typed values and does the writing, while this component adds what depends on the
 * business's default rate: which switch is locked, which hints and warnings appear, and whether
 * deleting is offered. Some of those read the saved rate and others the typed fields, so the two
 * must not be swapped.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { View } from 'react-native';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { Button, Callout, confirmDestructive, FormSheet, SwitchRow, Text, TextField } from '@/ui';
import { useTaxRateForm } from './useTaxRateForm';

/**
 * The presence of `rate` decides the mode: titles, the button's label and the delete part all
 * follow from it.
 */
type TaxRateFormSheetProps = {
  /** Missing for a new one. */
  rate?: TaxRate;
  /**
   * The default among the rates other than the edited one; missing if there is none.
   */
  otherDefault?: TaxRate;
  onClose: () => void;
};

export function TaxRateFormSheet({ rate, otherDefault, onClose }: TaxRateFormSheetProps) {
  const form = useTaxRateForm(rate, onClose);
  // True when the saved rate was the default, its switch is now off and no other rate takes its
  // place. With IVA as the sole default, switching it off shows the warning; with a second default
  // in the list it doesn't. The callout leaves the save button enabled.
  const leavesNoDefault = rate?.isDefault && !form.isDefault && !otherDefault;
  return (
    <FormSheet title={rate ? 'Editar tasa' : 'Nueva tasa'} onClose={onClose}>
      <TextField
        label="Nombre*"
        placeholder="Ej. IVA"
        autoFocus
        value={form.name}
        onChangeText={(name) => form.change({ name })}
        onSubmitEditing={form.submit}
      />
      <TextField
        label="Porcentaje*"
        placeholder="Ej. 19"
        keyboardType="decimal-pad"
        value={form.percentage}
        onChangeText={(percentage) => form.change({ percentage })}
        onSubmitEditing={form.submit}
      />
      <SwitchRow
        label="Tasa por defecto"
        hint={defaultHint(form.isDefault ? otherDefault : undefined)}
        value={form.isDefault}
        onValueChange={(isDefault) => form.change({ isDefault })}
      />
      <SwitchRow
        label="Tasa activa"
        hint={form.isDefault ? DEFAULT_STAYS_ACTIVE : DEACTIVATION}
        // One that is off must still go on: as the default it would charge nothing.
        disabled={form.isDefault && form.isActive}
        value={form.isActive}
        onValueChange={(isActive) => form.change({ isActive })}
      />
      {leavesNoDefault ? (
        <Callout
          variant="danger"
          icon={TriangleAlert}
          title="Vas a quedar sin tasa por defecto"
          description="Ninguna otra está marcada como predeterminada, así que los productos sin tasa propia pasarían a 0% de IVA. Marcá otra antes de guardar."
        />
      ) : null}
      {form.error ? (
        <View role="alert" aria-live="polite">
          <Text variant="caption" tone="danger">
            {form.error.title}
          </Text>
          {form.error.description ? (
            <Text variant="caption" tone="muted">
              {form.error.description}
            </Text>
          ) : null}
        </View>
      ) : null}
      <Button
        title={rate ? 'Guardar cambios' : 'Crear tasa'}
        loading={form.isPending}
        disabled={form.isDeleting}
        onPress={form.submit}
      />
      {rate?.isDefault ? (
        <Text variant="caption" tone="muted">
          Para eliminar esta tasa, marcá otra como predeterminada primero.
        </Text>
      ) : null}
      {rate && !rate.isDefault ? (
        <Button
          title="Eliminar tasa"
          variant="ghost"
          loading={form.isDeleting}
          disabled={form.isPending}
          onPress={() => confirmDeleting(form.remove)}
        />
      ) : null}
    </FormSheet>
  );
}

const DEFAULT_STAYS_ACTIVE =
  'La tasa por defecto no se puede desactivar: el POS quedaría sin IVA para los productos sin tasa propia. Quitale la marca de arriba primero.';
const DEACTIVATION =
  'Desactivala para dejar de aplicarla sin borrarla; los productos que la usen pasan a la tasa por defecto.';

/**
 * The caller passes the other default only while this form's switch is on, since only then would
 * saving replace it. A switch that is off, or no other default, gives the general sentence.
 */
const defaultHint = (replaced: TaxRate | undefined) =>
  replaced
    ? `Al guardar, «${replaced.name}» deja de ser la predeterminada.`
    : 'Se aplica a todos los productos que no tengan una tasa propia.';

/**
 * The deletion runs from onConfirm alone. The button leading here depends on the saved
 * `rate.isDefault`, so switching the default off without saving doesn't reveal it.
 */
const confirmDeleting = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Eliminar tasa',
    message:
      'Los productos que la usaban pasan a la tasa por defecto del negocio. Las ventas ya emitidas no cambian.',
    confirmLabel: 'Eliminar',
    cancelLabel: 'Volver',
    onConfirm,
  });
