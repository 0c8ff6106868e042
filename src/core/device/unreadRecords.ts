import { keyValueStore } from '@/platform/keyValueStore';

/*
 * A full disk keeps a browser's database shut, and what lies in it can't be read. The app goes on without, and whoever
 * makes room meanwhile gets back what was there: it is read before anything is written over it.
 */

const unread = new Set<string>();
const takers = new Map<string, (text: string) => void>();

export const noteUnread = (key: string) => void unread.add(key);

export const isUnread = (key: string) => unread.has(key);

export const hasUnread = () => unread.size > 0;

/** Gets what the device holds where that could not be read at the start. */
export const onReadLate = (key: string, take: (text: string) => void) => void takers.set(key, take);

/** All of them at once, as a cart comes with what was sent of it. Rejects while the device stays shut. */
export async function readLate(): Promise<void> {
  // Of a device that answers this, a text that can't be read is damaged and counts as missing.
  await keyValueStore.getAllKeys();
  const keys = [...unread];
  const texts = await Promise.all(keys.map((key) => keyValueStore.getItem(key).catch(() => null)));
  for (const [place, key] of keys.entries()) {
    const text = texts[place];
    // Another writing may have been faster.
    if (unread.delete(key) && text) takers.get(key)?.(text);
  }
}
