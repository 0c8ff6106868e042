import { useFocusEffect } from 'expo-router';
import { shellStore } from '../shellStore';

let lastHider: object | null = null;

function hideDock() {
  const hider = {};
  lastHider = hider;
  shellStore.getState().setDockHidden(true);
  return () => {
    // The next screen gains the focus before this one loses it, and may want the dock hidden too.
    if (lastHider === hider) shellStore.getState().setDockHidden(false);
  };
}

/** For screens that need the room: no dock while they have the focus. */
export const useHideDock = () => useFocusEffect(hideDock);
