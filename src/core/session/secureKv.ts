import { isServiceReachable } from '@/core/api/isServiceReachable';
import { steadyNow } from '@/core/dates/deviceClock';
import { keyValueStore } from '@/platform/keyValueStore';
import { secureStore } from '@/platform/secureStore';

/** Milliseconds before each attempt: a busy keystore refuses for a moment what it can read. */
const READ_WAITS = [0, 150, 500, 1500];

/** A slow keystore, for instance after a restart of the device, has answered by then. */
const BROKEN_AFTER = { reads: 5, milliseconds: 60_000 };

/** How often an entry could not be read since it last could, and when that began. */
const refusals = new Map<string, { reads: number; since: number }>();

export const secureKv = {
  /**
   * Rejects while the keystore refuses. An entry counts as absent when that lasts, but only where people
   * can sign in again. (Those whose key is gone the store itself reads as absent.)
   */
  async get(key: string): Promise<string | null> {
    let refusal: unknown;
    for (const wait of READ_WAITS) {
      if (wait) await new Promise((resolve) => setTimeout(resolve, wait));
      try {
        const text = await secureStore.getItem(key);
        refusals.delete(key);
        return text;
      } catch (error) {
        refusal = error;
      }
    }
    const { reads, since } = refusals.get(key) ?? { reads: 0, since: steadyNow() };
    refusals.set(key, { reads: reads + 1, since });
    const isSlow =
      reads + 1 < BROKEN_AFTER.reads || steadyNow() - since < BROKEN_AFTER.milliseconds;
    if (isSlow || !(await isServiceReachable())) throw refusal;
    refusals.delete(key);
    await secureStore.removeItem(key).catch(() => undefined);
    return null;
  },

  set: (key: string, text: string) => secureStore.setItem(key, text),

  async remove(...keys: string[]): Promise<void> {
    await Promise.all(keys.map((key) => secureStore.removeItem(key)));
  },

  /**
   * Moves what lies in the plain store, where other apps may read it. The plain texts go last, so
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
