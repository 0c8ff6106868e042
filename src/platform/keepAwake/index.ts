/*
 * Keeps the screen on under a tag of its own for each hold, so that ending one leaves the others.
 */
import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import type { KeepAwake } from './types';

let holds = 0;

export const keepAwake = {
  hold() {
    holds += 1;
    const tag = `hold ${holds}`;
    const activation = activateKeepAwakeAsync(tag).catch(() => undefined);
    return () => {
      // Waits for the activation, which an early release would otherwise overtake.
      activation.then(() => deactivateKeepAwake(tag)).catch(() => undefined);
    };
  },
} satisfies KeepAwake;
