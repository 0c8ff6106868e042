import type { PersistStorage } from 'zustand/middleware';
import { getPersistStorage, persistedRecord, readRecord } from './persistStorage';

/** Tells the records of this window of the app from those of others. */
const WRITER = `window-${Math.random().toString(36).slice(2)}`;

type SharedRecord<State> = PersistStorage<State> & {
  /**
   * Hands over what another window has written since this one last read the record. What `take` sets
   * the store to is not written back: by then there may be something newer.
   */
  follow: (name: string, take: (state: State) => void) => Promise<void>;
};

/** The record of a persisted store that all windows of the app on this device have in common. */
export function sharedRecord<State>(read: (stored: unknown) => State | null): SharedRecord<State> {
  const record = persistedRecord('local', read);
  const readText = (name: string) =>
    getPersistStorage('local')
      .getItem(name)
      .catch(() => null);
  let lastRead: string | null = null;
  let writes = 0;
  let isFollowing = false;

  return {
    ...record,
    async getItem(name) {
      lastRead = await readText(name);
      return readRecord(lastRead, read);
    },
    setItem(name, value) {
      if (isFollowing) return;
      writes++;
      const signed = { ...value, writer: WRITER };
      record.setItem(name, signed);
    },
    async follow(name, take) {
      const writesBefore = writes;
      const text = await readText(name);
      if (!text || text === lastRead || text.includes(WRITER)) return;
      const stored = readRecord(text, read);
      // What was changed here meanwhile is written next, and the other windows follow that.
      if (!stored || writes !== writesBefore) return;
      lastRead = text;
      isFollowing = true;
      take(stored.state);
      isFollowing = false;
    },
  };
}
