import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { confirmDestructive } from '@/ui';
import { fieldsOf, INVENTORY_FORM_SECTIONS, type ItemFields, itemProblem } from './itemFields';
import { useInventoryItemEditor } from './useInventoryItemEditor';

/** The second of two quick taps still means the step before: on the last one it would create the item. */
const SECOND_TAP_MS = 400;

const STEPS = INVENTORY_FORM_SECTIONS.map(({ value, label }) => ({ id: value, label }));

export function useNewItemSteps() {
  const leave = useLeavePage('/inventory/stock');
  const form = useInventoryItemEditor({ onDone: leave });
  const [step, setStep] = useState(0);
  const [isRefused, setRefused] = useState(false);
  /** When the step came up that nobody has touched yet. */
  const shownAt = useRef(0);
  const problem = itemProblem(form.fields);
  const isLast = step === STEPS.length - 1;

  function goTo(next: number) {
    if (form.isPending) return;
    Keyboard.dismiss();
    shownAt.current = Date.now();
    setStep(next);
  }

  function goOn() {
    if (Date.now() - shownAt.current < SECOND_TAP_MS) return;
    setRefused(problem !== null);
    if (problem) goTo(0);
    else if (isLast) form.submit();
    else goTo(step + 1);
  }

  function discard() {
    if (form.isPending) return;
    if (isUntouched(form.fields)) return leave();
    confirmDestructive({
      title: '¿Descartar este ingrediente?',
      message: 'Todavía no se guardaron los datos ni las existencias iniciales.',
      cancelLabel: 'Seguir editando',
      confirmLabel: 'Descartar',
      onConfirm: leave,
    });
  }

  return {
    form: {
      ...form,
      change(changes: Partial<ItemFields>) {
        shownAt.current = 0;
        form.change(changes);
      },
    },
    steps: STEPS,
    step,
    isLast,
    failure: isRefused && problem ? { title: problem } : form.failure,
    goTo,
    goOn,
    goBack: () => (step > 0 ? goTo(step - 1) : discard()),
    discard,
  };
}

const EMPTY = fieldsOf();

const isUntouched = ({ name, ...fields }: typeof EMPTY) =>
  !name.trim() &&
  Object.entries(fields).every(([field, value]) => value === EMPTY[field as keyof typeof EMPTY]);
