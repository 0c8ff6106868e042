import { setPersistStorage, type TextStorage } from '@/core/device/persistStorage';

/*
 * For code of the app that runs without its start. Where late or joined writes matter, import
 * `writeBehindStorage` instead.
 */

const texts = new Map<string, string>();

const memory: TextStorage = {
  getItem: async (key) => texts.get(key) ?? null,
  setItem: async (key, text) => void texts.set(key, text),
  removeItem: async (key) => void texts.delete(key),
};

setPersistStorage(memory, 'session');
setPersistStorage(memory, 'local');
