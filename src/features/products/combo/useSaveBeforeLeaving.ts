import { router, useNavigationContainerRef } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useRef } from 'react';
import { noteForm } from '@/shell/pages/leaveForms';
import { useDeviceBack } from '@/shell/useDeviceBack';
import { confirmDestructive } from '@/ui';
import { noteUnsavedWork } from '@/ui/sheet/unsavedWork';

/** Whoever goes has typed a price to have it: the screen stays until it is saved. */
export function useSaveBeforeLeaving(isUnsaved: boolean, save: () => Promise<boolean>) {
  const container = useNavigationContainerRef();
  const isDiscarded = useRef(false);
  const presses = useRef(0);

  async function leave(go: () => void) {
    presses.current += 1;
    const press = presses.current;
    const mayGo = isDiscarded.current || (await save());
    // Pressed again while it was saved, a button would lead on from the page before.
    if (presses.current !== press) return;
    if (mayGo) return go();
    confirmDestructive({
      title: 'El precio no se guardó',
      message: 'Si salís ahora, el combo sigue con el precio anterior.',
      confirmLabel: 'Salir sin guardar',
      onConfirm() {
        isDiscarded.current = true;
        go();
      },
    });
  }
  usePreventRemove(isUnsaved, ({ data }) => void leave(() => container.dispatch(data.action)));
  // A browser has gone back by the time the router hears of it.
  useDeviceBack(isUnsaved ? () => void leave(router.back) : undefined);

  const leaveWithAll = useEffectEvent((go: () => void) => void leave(go));
  useEffect(() => {
    if (!isUnsaved) return;
    isDiscarded.current = false;
    const forget = noteForm({ isUnsaved: () => true, leave: (go) => leaveWithAll(go) });
    const forgetWork = noteUnsavedWork(() => true);
    return () => {
      forget();
      forgetWork();
    };
  }, [isUnsaved]);
}
