import { BackHandler, Keyboard } from 'react-native';
import { cover, unlessCovered } from './covers';
import type { Modality } from './types';

export const modality = {
  dormant: (isDormant) => ({
    importantForAccessibility: isDormant ? 'no-hide-descendants' : 'auto',
  }),
  onBackRequest(handler) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      handler();
      return true;
    });
    const uncover = cover();
    return () => {
      uncover();
      subscription.remove();
    };
  },
  onScreenBack(handler) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', unlessCovered(handler));
    return () => subscription.remove();
  },
  onTabClose: (_hasWork) => () => undefined,
  afterReturn(goOn) {
    goOn();
    return () => undefined;
  },
  leaveField: Keyboard.dismiss,
  // Whoever was called away taps the field again, and so chooses it.
  isInterrupted: (_event) => false,
  initialFocus: {},
  staysOnEnter: {},
  // The screen reader moves by itself once what it was on has become dormant.
  holdFocus: (_view) => () => undefined,
} satisfies Modality;
