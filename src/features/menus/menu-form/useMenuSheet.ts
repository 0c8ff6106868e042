/*
 * Runs the sheet for one menu through its data, products and schedule steps, with a single main
 * button whose label and action follow from the step and from what is unsaved. The form hook
 * writes name and state; this one decides where to go afterwards and what to ask before closing. A
 * menu without an id can only be created, and its id opens the later steps.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { Menu } from '@/domain/catalog/menus/types';
import { confirmDestructive } from '@/ui';
import { useMenuForm } from './useMenuForm';

export type Step = 'data' | 'products' | 'schedule';

/** Leads from one step of a menu to the next. Products and slots need a menu that exists. */
export function useMenuSheet(menu: Menu | undefined, onClose: () => void) {
  const [step, setStep] = useState<Step>('data');
  // Empty until the menu is created; primary and close both take that as "not there yet".
  const [menuId, setMenuId] = useState(menu?.id ?? '');
  // Counts the moves made by the main button. Each one changes the number, which is what
  // useChangedJustNow watches to hold back a second tap.
  const [goneOn, setGoneOn] = useState(0);
  const hasNewStep = useChangedJustNow(goneOn);
  const goOnTo = (next: Step) => {
    setStep(next);
    setGoneOn(goneOn + 1);
  };
  const form = useMenuForm(
    menu,
    ({ id }) => {
      setMenuId(id);
      goOnTo('products');
    },
    onClose,
  );
  const { dirty, isPending, name, submit } = form;
  const [isTypingSlot, setTypingSlot] = useState(false);
  const [isSlotLeftOut, setSlotLeftOut] = useState(false);

  async function saveAndGoOn() {
    // Passes false so that the update leaves the sheet open, and moves on only if it was saved;
    // after a failure the step stays.
    if (await submit(false)) goOnTo('products');
  }

  function primary() {
    // Doesn't move on by itself: the step to the products comes from the onCreated callback given
    // to the form.
    if (!menuId) return { label: 'Crear y elegir productos', run: () => void submit(false) };
    if (step === 'products') {
      return { label: 'Continuar: disponibilidad', run: () => goOnTo('schedule') };
    }
    if (step === 'data') {
      return dirty
        ? { label: 'Guardar datos y continuar', run: () => void saveAndGoOn() }
        : { label: 'Continuar: productos', run: () => goOnTo('products') };
    }
    // Name and state may still be unsaved at the last step, so finishing saves them first, and
    // that submit closes the sheet.
    const finish = dirty ? () => void submit() : onClose;
    // A slot typed but not added blocks the way out: the tap only brings up the message, until the
    // fields are added or emptied.
    return {
      label: dirty ? 'Guardar datos y cerrar' : 'Listo',
      run: isTypingSlot ? () => setSlotLeftOut(true) : finish,
    };
  }

  const { label, run } = primary();
  return {
    form,
    failure: isTypingSlot && isSlotLeftOut ? { title: SLOT_NOT_ADDED } : form.failure,
    setTypingSlot,
    menuId,
    step,
    // A step chosen directly doesn't touch goneOn, so the main button answers at once afterwards.
    goTo(next: Step) {
      Keyboard.dismiss();
      setStep(next);
    },
    primaryLabel: label,
    goOn() {
      // A second quick tap still means the step before.
      if (hasNewStep) return;
      Keyboard.dismiss();
      run();
    },
    close() {
      if (isPending) return;
      // A form without a saved menu is always dirty, so a blank name and no id count as nothing to
      // lose and close without a question.
      if (!dirty || !(menuId || name.trim())) return onClose();
      confirmDestructive({ ...UNSAVED, onConfirm: onClose });
    },
  };
}

/** Without it, the menu would never come. */
const SLOT_NOT_ADDED = 'Escribiste un horario y falta agregarlo. Agregalo o borralo.';

const UNSAVED = {
  title: '¿Cerrar sin guardar los datos?',
  message:
    'Se descartarán los cambios del nombre y estado. Los productos y horarios que ya agregaste se conservan.',
  confirmLabel: 'Cerrar sin guardar',
  cancelLabel: 'Seguir editando',
};
