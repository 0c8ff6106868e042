import type { SharedAccess } from './types';

const last = new Map<string, Promise<unknown>>();

/** Within one process. */
export const oneAfterAnother: SharedAccess['exclusively'] = (name, task) => {
  const result = (last.get(name) ?? Promise.resolve()).then(task);
  last.set(
    name,
    result.catch(() => undefined),
  );
  return result;
};
