/*
 * Keeps texts in a Map that each created store has to itself.
 */
import type { SecureStore } from './types';

/** Forgets everything when the app closes. */
export function createMemoryStore(): SecureStore {
  const texts = new Map<string, string>();
  return {
    // Only a missing key answers null; an empty text comes back as it is.
    getItem: async (key) => texts.get(key) ?? null,
    setItem: async (key, text) => {
      texts.set(key, text);
    },
    removeItem: async (key) => {
      texts.delete(key);
    },
  };
}
