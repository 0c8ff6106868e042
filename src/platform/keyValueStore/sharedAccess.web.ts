import { isRunningHere, oneAfterAnother } from './oneAfterAnother';
import { onToldByOtherWindows } from './otherWindows';
import type { SharedAccess } from './types';

export const sharedAccess: SharedAccess = {
  isShared: true,
  onChangeElsewhere(listener) {
    onToldByOtherWindows(listener);
    window.addEventListener('storage', ({ key }) => {
      if (key) listener(key);
    });
  },
  // Pages without encryption have no locks: there, two windows at once may do the same work twice.
  exclusively: async (name, task) =>
    'locks' in navigator ? navigator.locks.request(name, task) : oneAfterAnother(name, task),
  async isRunning(name) {
    if (!('locks' in navigator)) return isRunningHere(name);
    const { held = [] } = await navigator.locks.query();
    return held.some((lock) => lock.name === name);
  },
};
