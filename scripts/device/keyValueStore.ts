import { existsSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setImmediate as answerLater } from 'node:timers/promises';
import { inBatches } from '@/platform/keyValueStore/inBatches';
import type { KeyValueStore } from '@/platform/keyValueStore/types';

type Texts = Pick<KeyValueStore, 'getItem' | 'setItem' | 'removeItem'>;

/**
 * One file for each key. As in the database of a real device, a text is replaced whole or not at all,
 * and outlives the process once its write has resolved.
 */
function filesIn(folder: string): Texts {
  const fileOf = (key: string) => join(folder, encodeURIComponent(key));
  return {
    async getItem(key) {
      await answerLater();
      return existsSync(fileOf(key)) ? readFileSync(fileOf(key), 'utf8') : null;
    },
    async setItem(key, text) {
      await answerLater();
      writeFileSync(`${fileOf(key)}.draft`, text);
      renameSync(`${fileOf(key)}.draft`, fileOf(key));
      await answerLater();
    },
    async removeItem(key) {
      await answerLater();
      rmSync(fileOf(key), { force: true });
    },
  };
}

/** For measurements: it costs what the length of a text costs, and nothing else. */
function memory(): Texts {
  const texts = new Map<string, Buffer>();
  return {
    getItem: async (key) => texts.get(key)?.toString() ?? null,
    setItem: async (key, text) => void texts.set(key, Buffer.from(text)),
    removeItem: async (key) => void texts.delete(key),
  };
}

const { DEVICE_FOLDER } = process.env;

export const keyValueStore = inBatches(DEVICE_FOLDER ? filesIn(DEVICE_FOLDER) : memory());
