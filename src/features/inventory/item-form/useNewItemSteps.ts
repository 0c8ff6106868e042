/*
 * Drives the creation of an item as a series of steps, one for each form section. The field values
 * and the saving come from useInventoryItemEditor, the position from useFormSteps. Going on checks
 * the whole item first, then moves ahead or submits on the last step. Once saved, the screen is
 * left through the focus effect.
 */
import { useFocusEffect } from 'expo-router';
import { useCallback, useEffectEvent, useState } from 'react';
import { Keyboard } from 'react-native';
import type { Failure } from '@/core/errors/failure';
import { useFormSteps } from '@/core/forms/useFormSteps';
import { handOverNewIngredient } from '@/domain/stock/recipes/editor/newIngredient';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { fieldsOf, INVENTORY_FORM_SECTIONS, type ItemFields, itemProblem } from './itemFields';
import { useInventoryItemEditor } from './useInventoryItemEditor';

const STEPS = INVENTORY_FORM_SECTIONS.map(({ value, label }) => ({ id: value, label }));

export function useNewItemSteps() {
  const leave = useLeavePage('/inventory/stock');
  const [isCreated, setCreated] = useState(false);
  const form = useInventoryItemEditor({
    // Marks the item as created instead of leaving at once: the save may end while another screen
    // has the focus.
    onDone(item) {
      if (item) handOverNewIngredient(item);
      setCreated(true);
    },
  });
  const { step, ...steps } = useFormSteps();
  /** Another one for each press. */
  const [refusal, setRefusal] = useState<Failure | null>(null);
  const problem = itemProblem(form.fields);
  const isLast = step === STEPS.length - 1;

  // Also once people come back who went elsewhere meanwhile: here they would create it again.
  const onCreated = useEffectEvent(leave);
  // The callback changes when isCreated does, so the effect runs again on a screen that is already
  // in focus.
  useFocusEffect(
    useCallback(() => {
      if (isCreated) onCreated();
    }, [isCreated]),
  );

  function goTo(next: number) {
    if (form.isPending) return;
    Keyboard.dismiss();
    steps.goTo(next);
  }

  // The problem is looked for on every step, not just the first, since goTo lets people jump
  // ahead. It leads back to step 0, where those fields are.
  function goOn() {
    if (steps.isSecondTap()) return;
    setRefusal(problem && { ...problem });
    if (problem) goTo(0);
    else if (isLast) form.submit();
    else goTo(step + 1);
  }

  // A refusal shows only while its own field is still the problem; once 'Nombre' is filled in,
  // form.failure takes its place.
  return {
    form: {
      ...form,
      change(changes: Partial<ItemFields>) {
        steps.touch();
        form.change(changes);
      },
    },
    steps: STEPS,
    step,
    isLast,
    failure: problem && refusal?.title === problem.title ? refusal : form.failure,
    goTo,
    goOn,
    goBack: step > 0 ? () => goTo(step - 1) : undefined,
    leave,
    hasWork: !isCreated && !isUntouched(form.fields),
  };
}

const EMPTY = fieldsOf();

/**
 * Compares with the defaults, not with blanks: 'unidad' is untouched and 'kg' is work. A name of
 * mere spaces does not count.
 */
const isUntouched = ({ name, ...fields }: typeof EMPTY) =>
  !name.trim() &&
  Object.entries(fields).every(([field, value]) => value === EMPTY[field as keyof typeof EMPTY]);
