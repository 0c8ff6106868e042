import { router, useFocusEffect, useNavigation, useNavigationContainerRef } from 'expo-router';
import { useCallback, useEffect, useEffectEvent } from 'react';
import { modality } from '@/platform/modality';
import { type UnsavedQuestion, useUnsavedWork } from '@/ui/sheet/useUnsavedWork';
import { noteForm } from './leaveForms';

type Removal = {
  preventDefault: () => void;
  data: {
    action: {
      type: string;
      /** `goOn` is called right before the page goes after all, by whoever is on the way elsewhere. */
      payload?: { goOn?: () => void };
    };
  };
};

/** What people do to leave. The end of a session replaces pages, and asks nobody. */
const WAYS_BACK = new Set(['GO_BACK', 'POP']);

/** Asks before people go back from a form with unsaved work. Answers the value of its `TypedWorkContext`. */
export function useUnsavedPage(isForm: boolean, hasWork = false, question?: UnsavedQuestion) {
  const navigation = useNavigation();
  const container = useNavigationContainerRef();
  const work = useUnsavedWork({ isOpen: isForm, hasWork, question });

  const onRemoval = useEffectEvent(({ preventDefault, data: { action } }: Removal) => {
    if (!WAYS_BACK.has(action.type) || !work.isUnsaved()) return;
    preventDefault();
    work.leave(() => {
      action.payload?.goOn?.();
      // The page's own navigation would count from this page, which others may lie upon.
      container.dispatch(action);
    });
  });
  useEffect(
    () => navigation.addListener('beforeRemove', (event: Removal) => onRemoval(event)),
    [navigation],
  );

  const isUnsaved = useEffectEvent(() => work.isUnsaved());
  const leave = useEffectEvent((go: () => void) => work.leaveAfterSave(go));
  useEffect(
    () =>
      isForm ? noteForm({ isUnsaved: () => isUnsaved(), leave: (go) => leave(go) }) : undefined,
    [isForm],
  );

  /** A browser has gone back by the time the router hears of it. */
  const onDeviceBack = useEffectEvent(() => {
    if (!work.isUnsaved()) return false;
    work.leave(router.back);
    return true;
  });
  useFocusEffect(
    useCallback(() => (isForm ? modality.onScreenBack(() => onDeviceBack()) : undefined), [isForm]),
  );
  return isForm ? work : null;
}
