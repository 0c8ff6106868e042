/*
 * Renders how a branch sells: a preview, the choice of when a sale ends, and one switch for each
 * entry of the service field list. It keeps no state of its own. Values come from the step, and
 * taps go back through its chooseCompletion and setField.
 */
import { ChoiceGroup, FormSkeleton, SwitchRow, Text } from '@/ui';
import { ServicePreview } from '../previews/ServicePreview';
import { BRANCH_SETUP_COMPLETION_OPTIONS, BRANCH_SETUP_SERVICE_FIELDS } from './serviceStep';
import type { ServiceStepState } from './useBranchSetupServiceStep';

export function ServiceStep({ step }: { step: ServiceStepState }) {
  if (step.isLoading) return <FormSkeleton />;
  const { form, setField, hasKitchenPrinter } = step;
  const { posOrderCompletionMode: mode } = form;
  return (
    <>
      <ServicePreview />
      <ChoiceGroup
        label="¿Cuándo termina una venta?"
        value={mode === 'MANUAL' ? null : mode}
        options={BRANCH_SETUP_COMPLETION_OPTIONS}
        onChange={step.chooseCompletion}
      />
      <Text variant="label" tone="muted">
        Tu operación diaria
      </Text>
      {BRANCH_SETUP_SERVICE_FIELDS.map(({ key, label, hint, needsKitchenPrinter }) => {
        // Such a switch is locked and its hint says why, yet it goes on showing the value in the
        // form.
        const isMissing = needsKitchenPrinter && !hasKitchenPrinter;
        return (
          <SwitchRow
            key={key}
            label={label}
            hint={isMissing ? `${hint} (requiere una impresora de cocina configurada)` : hint}
            value={form[key]}
            disabled={isMissing}
            onValueChange={(isOn) => setField({ [key]: isOn })}
          />
        );
      })}
    </>
  );
}
