/*
 * Leads through the sections of the item form one step at a time. useNewItemSteps holds the form,
 * the current step and the moves between steps; this page connects them to the back actions, the
 * step indicator and the footer. goOn serves both the footer's button and the submit of the
 * fields.
 */
import { plainQuantity, withUnit } from '@/core/text/quantity';
import { PlainPage } from '@/shell/pages/PlainPage';
import { useDeviceBack } from '@/shell/useDeviceBack';
import { FormFooter, StepIndicator, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { InventoryItemFields } from './InventoryItemFields';
import { useNewItemSteps } from './useNewItemSteps';

/** Creates an inventory item in three steps. */
export function InventoryItemFormPage() {
  const { form, failure, steps, step, isLast, hasWork, goTo, goOn, goBack, leave } =
    useNewItemSteps();
  // step counts from 0, so 2 reads "Paso 3 de 3". On that last step a summary appears, which shows
  // 0 for an empty quantity.
  const { fields, change } = form;
  // On a low screen the indicator drops its labels; the page's description still names the step.
  const { isLow } = useBreakpoint();
  // goBack can be absent, and then the page's own back button leaves the form instead.
  useDeviceBack(goBack);
  return (
    <PlainPage
      hasWork={hasWork}
      unsavedQuestion={UNSAVED}
      title="Nuevo ingrediente"
      description={`Paso ${step + 1} de 3 · ${steps[step]?.label}`}
      create={false}
      onBackPress={goBack ?? leave}
      scrollResetKey={String(step)}
      footer={
        <FormFooter
          submitLabel={isLast ? 'Crear ingrediente' : 'Continuar'}
          submitting={form.isPending}
          failure={failure}
          onSubmit={goOn}
          cancelLabel="Cancelar"
          onCancel={leave}
        />
      }
    >
      <StepIndicator
        steps={steps}
        currentIndex={step}
        onGoTo={goTo}
        compact={isLow}
        labels={isLow ? 'none' : 'all'}
      />
      <InventoryItemFields section={step} fields={fields} change={change} isNew onSubmit={goOn} />
      {isLast ? (
        <Text variant="caption" tone="muted">
          {`${fields.name.trim()} · ${withUnit(plainQuantity(fields.quantityOnHand) || 0, fields.unit)} iniciales. Se guarda al crear el ingrediente.`}
        </Text>
      ) : null}
    </PlainPage>
  );
}

const UNSAVED = {
  title: '¿Descartar este ingrediente?',
  message: 'Todavía no se guardaron los datos ni las existencias iniciales.',
};
