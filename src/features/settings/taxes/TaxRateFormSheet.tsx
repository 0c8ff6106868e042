/*
 * Form to create, change or delete a tax rate, built around the rule that products without a rate
 * of their own use the default one. The hints, the warning and the deletion all depend on how the
 * saved `rate`, the edited `fields` and `otherDefault` relate. Values and writes come from
 * `useTaxRateForm`.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { Callout, FormSheet, QuantityField, RecordActions, SwitchRow, Text, TextField } from '@/ui';
import { useTaxRateForm } from './useTaxRateForm';

type TaxRateFormSheetProps = {
  /** Missing for a new one. */
  rate?: TaxRate;
  /**
   * A rate other than this one that is marked as default, if there is one. It decides both the
   * warning and the name in the hint.
   */
  otherDefault?: TaxRate;
  onClose: () => void;
};

export function TaxRateFormSheet({ rate, otherDefault, onClose }: TaxRateFormSheetProps) {
  const { fields, change, ...form } = useTaxRateForm(rate, onClose);
  // True when the saved default has its mark taken off and no other rate carries one. Putting the
  // mark back clears it, and a new rate never sets it off. It shows a warning and does not block
  // saving.
  const leavesNoDefault = rate?.isDefault && !fields.isDefault && !otherDefault;
  return (
    <FormSheet
      title={rate ? 'Editar tasa' : 'Nueva tasa'}
      hasWork={form.isChanged}
      onClose={onClose}
    >
      <TextField
        label="Nombre*"
        placeholder="Ej. IVA"
        autoFocus
        value={fields.name}
        onChangeText={(name) => change({ name })}
        onSubmitEditing={form.submit}
      />
      <QuantityField
        label="Porcentaje*"
        placeholder="Ej. 19"
        unit="%"
        value={fields.percentage}
        onChangeText={(percentage) => change({ percentage })}
        onSubmitEditing={form.submit}
      />
      <AllBranchesNote text="Vale para todas tus sucursales." />
      <SwitchRow
        label="Tasa por defecto"
        hint={defaultHint(fields.isDefault ? otherDefault : undefined)}
        value={fields.isDefault}
        onValueChange={(isDefault) => change({ isDefault })}
      />
      <SwitchRow
        label="Tasa activa"
        hint={fields.isDefault ? DEFAULT_STAYS_ACTIVE : DEACTIVATION}
        // One that is off must still go on: as the default it would charge nothing.
        disabled={fields.isDefault && fields.isActive}
        value={fields.isActive}
        onValueChange={(isActive) => change({ isActive })}
      />
      {leavesNoDefault ? (
        <Callout
          variant="danger"
          icon={TriangleAlert}
          title="Vas a quedar sin tasa por defecto"
          description="Ninguna otra está marcada como predeterminada, así que los productos sin tasa propia pasarían a 0% de IVA. Marcá otra antes de guardar."
        />
      ) : null}
      <RecordActions
        submitLabel={rate ? 'Guardar cambios' : 'Crear tasa'}
        form={form}
        deletion={rate && !rate.isDefault && DELETION}
      >
        {rate?.isDefault ? (
          <Text variant="caption" tone="muted">
            Para eliminar esta tasa, marcá otra como predeterminada primero.
          </Text>
        ) : null}
      </RecordActions>
    </FormSheet>
  );
}

/**
 * Takes the place of the usual hint while the default mark is on, to explain why the switch below
 * it doesn't respond.
 */
const DEFAULT_STAYS_ACTIVE =
  'La tasa por defecto no se puede desactivar: el POS quedaría sin IVA para los productos sin tasa propia. Quitale la marca de arriba primero.';
const DEACTIVATION =
  'Desactivala para dejar de aplicarla sin borrarla; los productos que la usen pasan a la tasa por defecto.';

/**
 * Gets the other default just while this rate is marked, so the name appears when saving would
 * replace it: with "IVA" as the other one, the hint says that «IVA» stops being the default.
 * Without one it explains what a default does.
 */
const defaultHint = (replaced: TaxRate | undefined) =>
  replaced
    ? `Al guardar, «${replaced.name}» deja de ser la predeterminada.`
    : 'Se aplica a todos los productos que no tengan una tasa propia.';

/**
 * Offered by the saved record and not by the switch: taking the mark off in the form doesn't bring
 * up deletion until that has been saved.
 */
const DELETION = {
  title: 'Eliminar tasa',
  message:
    'Los productos que la usaban pasan a la tasa por defecto del negocio. Las ventas ya emitidas no cambian.',
};
