/*
 * Shows the form for adding a kitchen station or configuring one. Values live in
 * useScreenConfigForm: each field reads from fields and hands its edit back through change, as an
 * object with just the key it touches. The footer reads the same fields through readScreenForm to
 * decide whether they can be sent, and submits through the hook. Whether editing is given decides
 * the titles, the button's label and whether the station can be switched off.
 */
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { DINING_MODE_LABELS, DINING_MODES } from '@/domain/orders/labels/diningModeLabels';
import {
  Callout,
  FormFooter,
  FormSheet,
  QuantityField,
  Select,
  SwitchRow,
  TextField,
  ToggleChips,
} from '@/ui';
import { CategoryFilter } from './components/CategoryFilter';
import { readScreenForm, toggled, validateAlertAfterMinutes } from './screenForm';
import {
  fromLocationOptionValue,
  type NamedBranch,
  screenLocationOptions,
  toLocationOptionValue,
} from './screenLocations';
import { KDS_SCREEN_TYPE_OPTIONS } from './stationTypes';
import { useScreenConfigForm } from './useScreenConfigForm';

type KdsScreenFormSheetProps = {
  /** Missing for a new station. */
  editing?: KdsScreen;
  /**
   * Become the options of "Sucursal" through screenLocationOptions.
   */
  branches: readonly NamedBranch[];
  /**
   * Goes to the form hook only; the select for the branch shows fields.locationId instead.
   */
  branchId: string;
  /**
   * Called by the sheet when it is dismissed, and also handed to the form hook.
   */
  onClose: () => void;
};

/**
 * Built once, as the modes don't depend on the form; the chips follow the order of DINING_MODES.
 */
const DINING_MODE_OPTIONS = DINING_MODES.map((value) => ({
  value,
  label: DINING_MODE_LABELS[value],
}));

/**
 * A new station gets a callout where an existing one has the switch for isActive, so that value is
 * changed only when editing. Clearing the type falls back to KITCHEN. Both filters go through
 * toggled, which is given the current list and the tapped value; the dining modes' label says that
 * an empty selection receives all orders.
 */
export function KdsScreenFormSheet({
  editing,
  branches,
  branchId,
  onClose,
}: KdsScreenFormSheetProps) {
  // What remains in form is the state of sending: isChanged, isPending, failure and submit. A
  // string from readScreenForm stands for fields that can't be sent and disables the button, so
  // its result has to be tested by type, not by truth.
  const { fields, change, ...form } = useScreenConfigForm(editing, branchId, onClose);
  return (
    <FormSheet
      fullScreen
      title={editing ? 'Configurar estación' : 'Nueva estación'}
      hasWork={form.isChanged}
      footer={
        <FormFooter
          submitLabel={editing ? 'Guardar' : 'Crear pantalla'}
          submitting={form.isPending}
          submitDisabled={typeof readScreenForm(fields) === 'string'}
          failure={form.failure}
          onSubmit={form.submit}
        />
      }
      onClose={onClose}
    >
      <TextField
        label="Nombre"
        value={fields.name}
        onChangeText={(name) => change({ name })}
        onSubmitEditing={form.submit}
      />
      <Select
        label="Tipo"
        value={fields.type}
        options={KDS_SCREEN_TYPE_OPTIONS}
        onChange={(type) => change({ type: type ?? 'KITCHEN' })}
      />
      <Select
        label="Sucursal"
        value={toLocationOptionValue(fields.locationId)}
        options={screenLocationOptions(branches)}
        onChange={(value) => change({ locationId: fromLocationOptionValue(value) })}
      />
      <QuantityField
        label="Avisar demora después de (minutos)"
        unit="minutos"
        value={fields.alertAfterMinutes}
        error={validateAlertAfterMinutes(fields.alertAfterMinutes) ?? undefined}
        onChangeText={(alertAfterMinutes) => change({ alertAfterMinutes })}
        onSubmitEditing={form.submit}
      />
      {editing ? (
        <SwitchRow
          label="Pantalla activa"
          hint="Inactiva: no acepta el enlace del display ni aparece para elegir en el mostrador."
          value={fields.isActive ?? true}
          disabled={form.isPending}
          onValueChange={(isActive) => change({ isActive })}
        />
      ) : (
        <Callout
          title="Lista para trabajar"
          description="La estación se crea activa. Después podrás pausarla desde su configuración."
        />
      )}
      <ToggleChips
        label="Qué pedidos recibe · sin selección recibe todos"
        options={DINING_MODE_OPTIONS}
        values={fields.filterDiningModes}
        onToggle={(mode) => change({ filterDiningModes: toggled(fields.filterDiningModes, mode) })}
      />
      <CategoryFilter
        ids={fields.filterCategoryIds}
        onToggle={(id) => change({ filterCategoryIds: toggled(fields.filterCategoryIds, id) })}
      />
    </FormSheet>
  );
}
