/*
 * Shows the three-step sheet in which a promotion is created or edited. The object from
 * `usePromotionForm` carries the values, the current step and the pending state; the steps read
 * `fields` and report edits through `change`, so the sheet keeps no copy. Whether `promotion` is
 * given decides the mode: an existing one gets chips to move between steps, its coupon codes and
 * the deactivation button, a new one gets the step indicator and a hint.
 */
import { CatalogFormFooter } from '@/domain/catalog/forms/CatalogFormFooter';
import { StepPanel } from '@/domain/catalog/forms/StepPanel';
import type { Promotion } from '@/domain/sales/promotions/promotion';
import {
  ChipGroup,
  DeleteRecordButton,
  FormSheet,
  RowSeparator,
  SheetBackPill,
  StepIndicator,
  Text,
} from '@/ui';
import { PromotionCodesSection } from '../codes/PromotionCodesSection';
import { BenefitStep } from './components/BenefitStep';
import { ConditionsStep } from './components/ConditionsStep';
import { ScheduleStep } from './components/ScheduleStep';
import { LAST_STEP, PROMOTION_STEPS } from './promotionSchema';
import { usePromotionForm } from './usePromotionForm';

type PromotionFormSheetProps = {
  /** Missing for a new one. */
  promotion?: Promotion;
  onClose: () => void;
};

export function PromotionFormSheet({ promotion, onClose }: PromotionFormSheetProps) {
  const form = usePromotionForm(promotion, onClose);
  // `step` counts from 0 and the description adds 1, so step 0 reads "Paso 1 de 3". That 3 is
  // written by hand: another entry in PROMOTION_STEPS needs it changed, and a StepPanel of its
  // own.
  const { fields, change, step, goTo, isPending } = form;
  // Reached only from step 1 on: at step 0 both the header pill and `onBack` are withheld, so it
  // can't ask for step -1.
  const goBack = () => goTo(step - 1);
  return (
    <FormSheet
      fullScreen
      title={promotion ? 'Editar promoción' : 'Nueva promoción'}
      description={`Paso ${step + 1} de 3 · ${PROMOTION_STEPS[step]?.label}`}
      headerLeft={
        step > 0 ? <SheetBackPill label="Volver al apartado anterior" onPress={goBack} /> : null
      }
      scrollResetKey={step}
      hasWork={form.isChanged}
      footer={
        <CatalogFormFooter
          label={step < LAST_STEP ? 'Continuar' : promotion ? 'Guardar cambios' : 'Crear promoción'}
          pending={isPending}
          disabled={form.isDeleting}
          failure={form.failure}
          onSubmit={form.goOn}
          onClose={onClose}
        />
      }
      onBack={step > 0 ? goBack : undefined}
      onClose={onClose}
    >
      {promotion ? (
        <ChipGroup
          value={String(step)}
          options={STEP_OPTIONS}
          disabled={isPending}
          onChange={(value) => goTo(Number(value))}
        />
      ) : (
        <StepIndicator steps={PROMOTION_STEPS} currentIndex={step} onGoTo={goTo} />
      )}
      <StepPanel isShown={step === 0}>
        <BenefitStep fields={fields} change={change} />
      </StepPanel>
      <StepPanel isShown={step === 1}>
        <ConditionsStep fields={fields} change={change} />
      </StepPanel>
      <StepPanel isShown={step === 2}>
        <ScheduleStep fields={fields} change={change} />
        {promotion ? (
          <>
            <RowSeparator inset={0} />
            <PromotionCodesSection promotionId={promotion.id} onTyping={form.setTypingCode} />
            <DeleteRecordButton deletion={DEACTIVATION} form={form} />
          </>
        ) : (
          <Text variant="caption" tone="muted">
            Activa, se aplica a todas las ventas apenas la creás. Si es con cupón, creala inactiva,
            agregale el código y después activala.
          </Text>
        )}
      </StepPanel>
      <Text variant="caption" tone="muted">
        La promoción se guarda al finalizar. Los cupones tienen su propio guardado.
      </Text>
    </FormSheet>
  );
}

/**
 * Chip values are strings, so the index goes out as "0", "1" or "2" and the sheet turns it back
 * with `Number`.
 */
const STEP_OPTIONS = PROMOTION_STEPS.map(({ label }, index) => ({ value: String(index), label }));

/**
 * The button takes a deletion, but the user is told of a pause that can be undone.
 */
const DEACTIVATION = {
  title: 'Desactivar promoción',
  message:
    'Deja de aplicarse al instante, en la terminal y en los pedidos online. Podés volver a activarla después.',
  confirmLabel: 'Desactivar',
};
