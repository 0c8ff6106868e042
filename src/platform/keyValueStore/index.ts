import database from 'expo-sqlite/kv-store';
import { inBatches } from './inBatches';
import { sharedAccess } from './sharedAccess';

/**
 * The library's own batches open a second connection, and whatever the first one writes meanwhile
 * fails with "database is locked".
 */
export const keyValueStore = inBatches({
  getItem: (key) => database.getItem(key),
  setItem: (key, text) => database.setItem(key, text),
  removeItem: (key) => database.removeItem(key),
  getAllKeys: () => database.getAllKeys(),
  ...sharedAccess,
});
