import type { KeyValueStore } from './types';

export type SingleTexts = Omit<KeyValueStore, 'multiGet' | 'multiSet' | 'multiRemove'>;

/** A batch that breaks off leaves its first texts written. */
export const inBatches = (texts: SingleTexts): KeyValueStore => ({
  ...texts,
  multiGet: (keys) =>
    Promise.all(keys.map(async (key) => [key, await texts.getItem(key)] as const)),
  async multiSet(entries) {
    for (const [key, text] of entries) await texts.setItem(key, text);
  },
  async multiRemove(keys) {
    for (const key of keys) await texts.removeItem(key);
  },
});
