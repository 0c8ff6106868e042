/*
 * Builds the calls for many keys from those for one: reads run side by side, changes one after
 * another. Each text is written through `withRoom`, alone or in a batch.
 */
import { withRoom } from './makeRoom';
import type { KeyValueStore } from './types';

export type SingleTexts = Omit<KeyValueStore, 'multiGet' | 'multiSet' | 'multiRemove'>;

export function inBatches(texts: SingleTexts): KeyValueStore {
  const setItem: KeyValueStore['setItem'] = (key, text) =>
    withRoom(texts, key, () => texts.setItem(key, text));
  return {
    ...texts,
    setItem,
    multiGet: (keys) =>
      Promise.all(keys.map(async (key) => [key, await texts.getItem(key)] as const)),
    async multiSet(entries) {
      const failures: unknown[] = [];
      for (const [key, text] of entries) {
        // A refused text doesn't hold up those after it; the first failure is thrown once all were
        // tried.
        await setItem(key, text).catch((error) => failures.push(error));
      }
      if (failures.length > 0) throw failures[0];
    },
    async multiRemove(keys) {
      // The first failure ends the loop, and later keys stay.
      for (const key of keys) await texts.removeItem(key);
    },
  };
}
