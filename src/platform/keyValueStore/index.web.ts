import { databaseTexts } from './databaseTexts';
import { inBatches } from './inBatches';
import { isOutOfRoom } from './makeRoom';
import { sharedAccess } from './sharedAccess';
import { takeOver } from './takeOver';
import { connect, SilentDatabase } from './transact';
import type { KeyValueStore } from './types';

/** Reaches the disk seconds or minutes later: for browsers that refuse a database, as private windows may. */
const localTexts = inBatches({
  getItem: async (key) => localStorage.getItem(key),
  setItem: async (key, text) => localStorage.setItem(key, text),
  removeItem: async (key) => localStorage.removeItem(key),
  getAllKeys: async () => Object.keys(localStorage),
  ...sharedAccess,
});

async function findPlace() {
  // A full disk keeps the database shut, too, and a broken one silent. Whoever has sales in it hears of that, and doesn't
  // start without them.
  const isAllowed = await connect().then(
    () => true,
    (error) => isOutOfRoom(error) || error instanceof SilentDatabase,
  );
  if (!isAllowed || !(await takeOver())) return localTexts;
  // Otherwise a browser may clear it when the disk gets full. Whether it agrees changes nothing here.
  navigator.storage?.persist().catch(() => undefined);
  return databaseTexts;
}

const place = findPlace();

export const keyValueStore: KeyValueStore = {
  getItem: async (key) => (await place).getItem(key),
  setItem: async (key, text) => (await place).setItem(key, text),
  removeItem: async (key) => (await place).removeItem(key),
  multiGet: async (keys) => (await place).multiGet(keys),
  multiSet: async (entries) => (await place).multiSet(entries),
  multiRemove: async (keys) => (await place).multiRemove(keys),
  getAllKeys: async () => (await place).getAllKeys(),
  ...sharedAccess,
};
