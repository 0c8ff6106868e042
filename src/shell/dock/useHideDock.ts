import { useFocusEffect } from 'expo-router';
import { shellStore } from '../shellStore';

/** A screen and its footer, or the next screen before this one loses the focus. */
const hiders = new Set<object>();

function hideDock() {
  const hider = {};
  hiders.add(hider);
  shellStore.getState().setDockHidden(true);
  return () => {
    hiders.delete(hider);
    shellStore.getState().setDockHidden(hiders.size > 0);
  };
}

/** For screens that need the room: no dock while they have the focus. */
export const useHideDock = () => useFocusEffect(hideDock);
