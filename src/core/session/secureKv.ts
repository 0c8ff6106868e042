import { keyValueStore } from '@/platform/keyValueStore';
import { secureStore } from '@/platform/secureStore';

/** Milliseconds before each attempt: a busy keystore refuses for a moment what it can read. */
const READ_WAITS = [0, 150, 500, 1500];

export const secureKv = {
  /** An entry that can't be read any more, for instance after a restored backup, counts as absent. */
  async get(key: string): Promise<string | null> {
    for (const wait of READ_WAITS) {
      if (wait) await new Promise((resolve) => setTimeout(resolve, wait));
      try {
        return await secureStore.getItem(key);
      } catch {}
    }
    await secureStore.removeItem(key).catch(() => undefined);
    return null;
  },

  set: (key: string, text: string) => secureStore.setItem(key, text),

  async remove(...keys: string[]): Promise<void> {
    await Promise.all(keys.map((key) => secureStore.removeItem(key)));
  },

  /**
   * Moves what an earlier version of the app kept in the plain store. The plain texts go last, so
   * that a failed write leaves them for the next start.
   */
  async migrateFromAsyncStorage(keys: readonly string[]): Promise<void> {
    const plain = await keyValueStore.multiGet(keys).catch(() => []);
    let hasPlainTexts = false;
    for (const [key, text] of plain) {
      if (text === null) continue;
      hasPlainTexts = true;
      if ((await secureKv.get(key)) === null) await secureKv.set(key, text);
    }
    if (hasPlainTexts) await keyValueStore.multiRemove(keys);
  },
};
