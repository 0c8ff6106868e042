import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setImmediate as answerLater } from 'node:timers/promises';
import { inBatches, type SingleTexts } from '@/platform/keyValueStore/inBatches';
import { isRunningHere, oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import { LOCK, lockFile, withFileLock } from './fileLock';

const DRAFT = '.draft';

/**
 * One file for each key, for any number of processes at once. As in the database of a real device, a
 * text is replaced whole or not at all, and outlives the process once its write has resolved.
 */
function filesIn(folder: string): SingleTexts {
  const fileOf = (key: string) => join(folder, encodeURIComponent(key));
  return {
    async getItem(key) {
      await answerLater();
      return readIfThere(fileOf(key));
    },
    async setItem(key, text) {
      await answerLater();
      const draft = `${fileOf(key)}.${process.pid}${DRAFT}`;
      writeFileSync(draft, text);
      renameSync(draft, fileOf(key));
      await answerLater();
    },
    async removeItem(key) {
      await answerLater();
      rmSync(fileOf(key), { force: true });
    },
    async getAllKeys() {
      await answerLater();
      const files = readdirSync(folder).filter(
        (file) => !file.endsWith(DRAFT) && !file.endsWith(LOCK),
      );
      return files.map(decodeURIComponent);
    },
    isShared: true,
    // Nobody looks at these windows, and their checkouts read again before they sell.
    onChangeElsewhere: () => {},
    exclusively: (name, task) => oneAfterAnother(name, () => withFileLock(folder, name, task)),
    isRunning: async (name) => existsSync(lockFile(folder, name)),
  };
}

/** Another process may remove it at any moment. */
function readIfThere(file: string): string | null {
  try {
    return readFileSync(file, 'utf8');
  } catch {
    return null;
  }
}

const texts = new Map<string, Buffer>();

export const deviceMemory = {
  /** In bytes. */
  size: Number.POSITIVE_INFINITY,
  used: () => [...texts.values()].reduce((sum, { length }) => sum + length, 0),
};

/** For measurements: it costs what the length of a text costs, and nothing else. */
const memory = (): SingleTexts => ({
  getItem: async (key) => texts.get(key)?.toString() ?? null,
  async setItem(key, text) {
    const stored = Buffer.from(text);
    const grows = stored.length - (texts.get(key)?.length ?? 0);
    if (
      deviceMemory.size < Number.POSITIVE_INFINITY &&
      deviceMemory.used() + grows > deviceMemory.size
    ) {
      throw new Error('database or disk is full');
    }
    texts.set(key, stored);
  },
  removeItem: async (key) => void texts.delete(key),
  getAllKeys: async () => [...texts.keys()],
  isShared: false,
  onChangeElsewhere: () => {},
  exclusively: oneAfterAnother,
  isRunning: isRunningHere,
});

const { DEVICE_FOLDER } = process.env;

export const keyValueStore = inBatches(DEVICE_FOLDER ? filesIn(DEVICE_FOLDER) : memory());
