/*
 * Chains the tasks of one name on a promise that the map keeps until the last of them has settled.
 */
import type { SharedAccess } from './types';

const last = new Map<string, Promise<unknown>>();

/** Within one process. */
export const oneAfterAnother: SharedAccess['exclusively'] = (name, task) => {
  const result = (last.get(name) ?? Promise.resolve()).then(task);
  // Swallows a failure, so that the next task still runs; the caller gets it through `result`.
  const end: Promise<unknown> = result
    .catch(() => undefined)
    .then(() => last.get(name) === end && last.delete(name));
  last.set(name, end);
  return result;
};

export const isRunningHere: SharedAccess['isRunning'] = async (name) => last.has(name);
