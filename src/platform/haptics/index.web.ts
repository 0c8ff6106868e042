/*
 * Does nothing for each kind of feedback, so callers needn't ask for the platform.
 */
import type { HapticsAdapter } from './types';

const silent = () => undefined;

export const haptics = {
  tap: silent,
  success: silent,
  error: silent,
} satisfies HapticsAdapter;
