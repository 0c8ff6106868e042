/*
 * Renders the tax step from the state it is handed: a preview, a warning while there is no default
 * rate, the percentage and the choice of whether prices include the tax. Preview and inputs read
 * the same values, so what is typed shows in the preview before it is saved.
 */
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import { Callout, ChoiceGroup, FormSkeleton, QuantityField, RowSeparator } from '@/ui';
import { TaxPreview } from '../previews/TaxPreview';
import type { TaxStepState } from './useBranchSetupTaxStep';

export function TaxStep({ step }: { step: TaxStepState }) {
  // No field is shown before loading ends, so nothing can be typed over values still to come.
  if (step.isLoading) return <FormSkeleton />;
  return (
    <>
      <TaxPreview
        percentage={step.percentage}
        invalid={Boolean(step.percentageError)}
        included={step.mode === 'INCLUSIVE'}
      />
      {step.hasDefaultRate ? null : (
        <Callout
          variant="warning"
          title="Hoy tus ventas salen SIN impuesto"
          description="No hay una tasa de IVA predeterminada configurada. Al guardar, se crea con el porcentaje de abajo."
        />
      )}
      <QuantityField
        label="Porcentaje de IVA"
        placeholder="19"
        unit="%"
        value={step.percentage}
        error={step.percentageError}
        onChangeText={step.setPercentage}
      />
      <AllBranchesNote text="El porcentaje vale para todas tus sucursales." />
      <RowSeparator inset={0} />
      <ChoiceGroup
        label="¿Tus precios ya incluyen el IVA?"
        value={step.mode}
        options={step.modeOptions}
        onChange={step.setMode}
      />
    </>
  );
}
