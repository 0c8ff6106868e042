/*
 * Edits, in a sheet, the surcharge of one payment method at one branch. The record is turned into
 * form fields by surchargeFields and edited through useRecordForm; on submit, surchargeChanges
 * gives either a sentence that refuses the input or the fields to send. They go out as an update
 * when the row has a record and as a creation when it has none. useSheetWrites runs that write and
 * supplies the failure and the running state shown at the bottom.
 */
import { useRecordForm } from '@/core/forms/useRecordForm';
import { valueForKind } from '@/core/text/quantity';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  Button,
  Callout,
  ChipGroup,
  FailureNote,
  FormSheet,
  MoneyTextField,
  QuantityField,
  SwitchRow,
  TextField,
} from '@/ui';
import type { BranchPaymentMethod, PosPaymentMethod } from '../types';
import { useCreateBranchPaymentMethod, useUpdateBranchPaymentMethod } from './branchMethodQueries';
import { surchargeChanges, surchargeFields } from './surchargeFields';

type SurchargeFormProps = {
  branchId: string;
  row: {
    catalog: Pick<PosPaymentMethod, 'id' | 'name'>;
    /** The method's record at the branch. */
    branch: BranchPaymentMethod | null;
  };
  onClose: () => void;
};

/**
 * The typed text is read by these values: "1.500" is 1500 under FIXED, while Number makes 1.5 of
 * it under PERCENT. Text can't simply be carried from one mode to the other, so the chips pass it
 * through valueForKind.
 */
const MODES = [
  { value: 'PERCENT', label: 'Porcentaje %' },
  { value: 'FIXED', label: 'Monto fijo $' },
] as const;

const APPLICATIONS = [
  { value: 'POST_TAX', label: 'Después de IVA' },
  { value: 'PRE_TAX', label: 'Antes de IVA' },
] as const;

/** What customers of one branch pay extra for using a payment method. */
export function SurchargeForm({ branchId, row, onClose }: SurchargeFormProps) {
  const { catalog, branch } = row;
  // Two measures of work are needed: isChanged while the surcharge is on, and changes to see
  // whether the switch itself was moved while it is off.
  const { fields, change, changes, isChanged } = useRecordForm(surchargeFields(branch));
  const { failure, refuse, send, isRunning } = useSheetWrites(onClose);
  const create = useCreateBranchPaymentMethod(branchId);
  const update = useUpdateBranchPaymentMethod(branchId);

  function submit() {
    const surcharge = surchargeChanges(fields, branch);
    // A string here is a sentence for the user, and nothing is sent. The check also keeps it from
    // being spread below, which would send its letters as fields.
    if (typeof surcharge === 'string') return refuse(surcharge);
    // A method without a record counts as taken, since enabledAtBranch drops only those with
    // isEnabled false. The new record therefore says true, and adding a surcharge doesn't change
    // whether the method is offered.
    void send(
      () =>
        branch
          ? update.mutateAsync({ id: branch.id, ...surcharge })
          : create.mutateAsync({ posPaymentMethodId: catalog.id, isEnabled: true, ...surcharge }),
      { failedText: 'No se pudo guardar el recargo.' },
    );
  }

  // Switching off hides the fields but doesn't clear them. readSurcharge then skips its checks and
  // gives the value 0, so a half-typed percentage can't keep anyone from switching off.
  return (
    <FormSheet
      title={`Recargo · ${catalog.name}`}
      // Of one that stays switched off, nothing else matters.
      hasWork={fields.enabled ? isChanged : 'enabled' in changes}
      onClose={onClose}
    >
      <SwitchRow
        label="Cobrar recargo al cliente"
        hint="Se suma al total al pagar con este método"
        value={fields.enabled}
        onValueChange={(enabled) => change({ enabled })}
      />
      {fields.enabled ? (
        <>
          <ChipGroup
            label="Tipo"
            value={fields.mode}
            options={MODES}
            onChange={(mode) => change({ mode, value: valueForKind(mode, fields.value) })}
          />
          {fields.mode === 'FIXED' ? (
            <MoneyTextField
              label="Monto"
              placeholder="0"
              value={fields.value}
              onChangeText={(value) => change({ value })}
              onSubmitEditing={submit}
            />
          ) : (
            <QuantityField
              label="Porcentaje"
              placeholder="0"
              unit="%"
              value={fields.value}
              onChangeText={(value) => change({ value })}
              onSubmitEditing={submit}
            />
          )}
          <ChipGroup
            label="Se aplica"
            value={fields.application}
            options={APPLICATIONS}
            onChange={(application) => change({ application })}
          />
          {fields.application === 'PRE_TAX' ? (
            <Callout
              variant="warning"
              title="El monto en pantalla queda por encima del real"
              description="Antes de cobrar, el terminal estima el recargo y con esta base la estimación se pasa. Para cobros en efectivo conviene «Después de IVA»."
            />
          ) : null}
          <SwitchRow
            label="El recargo paga IVA"
            hint="Grava el recargo con impuesto"
            value={fields.taxable}
            onValueChange={(taxable) => change({ taxable })}
          />
          <TextField
            label="Etiqueta (opcional)"
            placeholder="Ej. Recargo tarjeta"
            value={fields.label}
            onChangeText={(label) => change({ label })}
            onSubmitEditing={submit}
          />
        </>
      ) : null}
      <FailureNote failure={failure} />
      <Button title="Guardar recargo" loading={isRunning} onPress={submit} />
    </FormSheet>
  );
}
