import { inBatches } from './inBatches';
import { sharedAccess } from './sharedAccess';

export const keyValueStore = inBatches({
  getItem: async (key) => localStorage.getItem(key),
  setItem: async (key, text) => localStorage.setItem(key, text),
  removeItem: async (key) => localStorage.removeItem(key),
  getAllKeys: async () => Object.keys(localStorage),
  ...sharedAccess,
});
