import type { KeyValueStore } from './types';

type SingleTexts = Pick<KeyValueStore, 'getItem' | 'setItem' | 'removeItem'>;

/** A batch that breaks off leaves its first texts written. */
export const inBatches = ({ getItem, setItem, removeItem }: SingleTexts): KeyValueStore => ({
  getItem,
  setItem,
  removeItem,
  multiGet: (keys) => Promise.all(keys.map(async (key) => [key, await getItem(key)] as const)),
  async multiSet(entries) {
    for (const [key, text] of entries) await setItem(key, text);
  },
  async multiRemove(keys) {
    for (const key of keys) await removeItem(key);
  },
});
