/*
 * Answers constants: Android as the kind, and no desktop bridge.
 */
import type { Runtime } from './types';

export const runtime = {
  kind: () => 'android',
  desktopBridge: () => null,
} satisfies Runtime;
