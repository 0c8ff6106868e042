import { useFocusEffect } from 'expo-router';
import { shellStore } from '../shellStore';

let lastHider: object | null = null;

function hideDock() {
  const hider = {};
  lastHider = hider;
  shellStore.getState().setDockHidden(true);
  return () => {
    // The next screen may have hidden it before this one loses the focus.
    if (lastHider === hider) shellStore.getState().setDockHidden(false);
  };
}

/** For screens that need the room: no dock while they have the focus. */
export const useHideDock = () => useFocusEffect(hideDock);
