import { appState } from '@/platform/appState';
import { keyValueStore } from '@/platform/keyValueStore';
import { inOrder } from '@/platform/keyValueStore/inOrder';
import { setPersistStorage, type TextStorage } from './persistStorage';
import { hasUnread, readLate } from './unreadRecords';

const WRITE_DELAY_MS = 300;

/** Texts on their way to the device. Each write is its own object, or a newer one looks like it. */
const pending = new Map<string, { readonly text: string }>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** Gathers the writes of all persisted stores, so that a burst of changes costs one. */
export const writeBehindStorage: Required<TextStorage> = {
  getItem: async (key) => pending.get(key)?.text ?? keyValueStore.getItem(key),
  async setItem(key, text) {
    pending.set(key, { text });
    timer ??= setTimeout(writeSilently, WRITE_DELAY_MS);
  },
  async removeItem(key) {
    pending.delete(key);
    await inOrder(() => keyValueStore.removeItem(key));
  },
  async writeNow() {
    clearTimeout(timer);
    timer = undefined;
    if (pending.size === 0) return;
    let batch = [...pending];
    try {
      if (hasUnread()) {
        await readLate();
        // By now with what was read.
        batch = [...pending];
      }
      await inOrder(() => keyValueStore.multiSet(batch.map(([key, { text }]) => [key, text])));
    } finally {
      // A failed write is given up: one record that never fits would keep all others from the device.
      for (const [key, write] of batch) {
        if (pending.get(key) === write) pending.delete(key);
      }
    }
  },
};

/** The stores still hold what failed, and write it again with their next change. */
function writeSilently() {
  writeBehindStorage.writeNow().catch(() => {});
}

// A page that is closed or reloaded is hidden first, so this covers the browser too.
appState.subscribe((isActive) => {
  if (!isActive) writeSilently();
});

setPersistStorage(writeBehindStorage, 'session');
setPersistStorage(writeBehindStorage, 'local');
