/*
 * Leads through the promotion form step by step and decides when it may be sent. The field values,
 * the writing and the deleting belong to `useRecordSheet`; kept here are the step, the problem
 * being told and whether a code is half typed. `goOn` checks only the current step until the last
 * one, where it checks them all and then submits. `goTo` moves without any check.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { Promotion, PromotionInput } from '@/domain/sales/promotions/promotion';
import { promotionWrites } from '@/domain/sales/promotions/promotionQueries';
import { firstProblem, LAST_STEP, type Problem } from './promotionSchema';
import { toFormValues, toPayload } from './promotionValues';

export function usePromotionForm(promotion: Promotion | undefined, onClose: () => void) {
  const [step, setStep] = useState(0);
  const [problem, setProblem] = useState<Problem | null>(null);
  const [isTypingCode, setTypingCode] = useState(false);
  // Counts only the moves made by `goOn`. Watching `step` instead would also hold the button back
  // after a jump with `goTo`.
  const [goneOn, setGoneOn] = useState(0);
  const hasNewStep = useChangedJustNow(goneOn);
  const form = useRecordSheet({
    record: promotion,
    writes: promotionWrites,
    fields: toFormValues(promotion),
    // Gives either a message or the payload. The check has to come first, since `toPayload` turns
    // text into numbers without looking at it.
    read: (values) => firstProblem(values)?.message ?? toPayload(values, promotion),
    alongWith: withWholeRule,
    onClose,
    texts: {
      created: 'Promoción creada',
      changed: 'Promoción actualizada',
      deleted: 'Promoción desactivada',
      notCreated: NOT_SAVED,
      notChanged: NOT_SAVED,
    },
  });
  const { fields, submit, isPending, failure } = form;

  function goTo(next: number) {
    if (isPending) return;
    Keyboard.dismiss();
    setStep(next);
  }

  /** To the next step, and from the last one to the server. */
  function goOn() {
    // A second quick tap still means the step before.
    if (hasNewStep || isPending) return;
    Keyboard.dismiss();
    const isLast = step === LAST_STEP;
    const found = isLast
      ? (firstProblem(fields) ?? (isTypingCode ? CODE_NOT_ADDED : null))
      : firstProblem(fields, { from: step, to: step });
    setProblem(found);
    // On the last step the problem can lie in any step, so the form goes back to the one it
    // belongs to.
    if (found) setStep(found.step);
    else if (isLast) submit();
    else {
      setStep(step + 1);
      setGoneOn(goneOn + 1);
    }
  }

  // Told only while the code is still being typed: adding or clearing it takes the message away
  // without another tap.
  const told = problem === CODE_NOT_ADDED && !isTypingCode ? null : problem;
  return {
    ...form,
    remove() {
      // A problem found here is shown in place of the sheet's own failure, so an old one would
      // hide why a removal failed.
      setProblem(null);
      form.remove();
    },
    step,
    goTo,
    goOn,
    setTypingCode,
    failure: told ? { title: told.message, field: told.label } : failure,
  };
}

export type PromotionForm = ReturnType<typeof usePromotionForm>;

/** Without its code, the promotion would go to every customer. */
const CODE_NOT_ADDED: Problem = {
  step: LAST_STEP,
  message: 'Escribiste un código y falta agregarlo. Tocá «Agregar código» o borralo.',
};

const NOT_SAVED = 'No se pudo guardar la promoción.';

/** Type, conditions and rewards only make sense together. */
function withWholeRule(changes: Partial<PromotionInput>, input: PromotionInput) {
  const { type, conditions, rewards } = input;
  // Looks for the key and not its value, so a field changed to undefined counts too. A change of
  // `rewards` alone goes out with type and conditions as well; a change of `name` alone goes out
  // as it is.
  const isRuleChanged = 'type' in changes || 'conditions' in changes || 'rewards' in changes;
  return isRuleChanged ? { ...changes, type, conditions, rewards } : changes;
}
