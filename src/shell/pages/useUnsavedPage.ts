import { router, useFocusEffect, useNavigation } from 'expo-router';
import { useCallback, useEffect, useEffectEvent } from 'react';
import { modality } from '@/platform/modality';
import { useUnsavedWork } from '@/ui/sheet/useUnsavedWork';

type Removal = { preventDefault: () => void; data: { action: { type: string } } };

/** What people do to leave. The end of a session replaces pages, and asks nobody. */
const WAYS_BACK = new Set(['GO_BACK', 'POP']);

/** Asks before people go back from a form with unsaved work. Answers the value of its `TypedWorkContext`. */
export function useUnsavedPage(isForm: boolean) {
  const navigation = useNavigation();
  const work = useUnsavedWork({ isOpen: isForm });

  const onRemoval = useEffectEvent(({ preventDefault, data: { action } }: Removal) => {
    if (!WAYS_BACK.has(action.type) || !work.isUnsaved()) return;
    preventDefault();
    work.leave(() => navigation.dispatch(action));
  });
  useEffect(
    () => navigation.addListener('beforeRemove', (event: Removal) => onRemoval(event)),
    [navigation],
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
