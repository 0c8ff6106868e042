/*
 * Answers yes to both questions in a browser, without asking anybody.
 */
import type { AndroidPermissions } from './types';

export const androidPermissions = {
  apiLevel: 0,
  areGranted: () => Promise.resolve(true),
  request: () => Promise.resolve(true),
} satisfies AndroidPermissions;
