import { withinLimit } from '@/core/api/timeLimit';

/** How long the first screen waits for what it can be drawn without. */
const PATIENCE_MS = 2000;

/** Ends the wait, not the work. */
export const patiently = (work: Promise<unknown>) =>
  withinLimit(work, { milliseconds: PATIENCE_MS }).catch(() => undefined);
