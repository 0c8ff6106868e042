import { setToastAdapter } from '@/core/notices/addToast';

/** Presses "Deshacer" in the last notice that offers it, as people do after a deletion. */
export function collectUndo() {
  let undo = () => {};
  setToastAdapter({
    add({ action }) {
      if (action?.label === 'Deshacer') undo = action.onPress;
      return '';
    },
  });
  return () => undo();
}
