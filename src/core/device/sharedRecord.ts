import type { PersistStorage } from 'zustand/middleware';
import { getPersistStorage, persistedRecord, readRecord } from './persistStorage';
import { isUnread, noteUnread, onReadLate } from './unreadRecords';

/** Tells the records of this window of the app from those of others. */
const WRITER = `window-${Math.random().toString(36).slice(2)}`;

type SharedRecord<State> = PersistStorage<State> & {
  /**
   * Hands over what another window has written since this one last read the record. What `take` sets
   * the store to is not written back: by then there may be something newer.
   */
  follow: (name: string, take: (state: State) => void) => Promise<void>;
  /**
   * Hands over what the device could not tell at the start, right before it is written over. `take` adds it to what the
   * store has by now.
   */
  readLate: (name: string, take: (state: State) => void) => void;
};

/** The record of a persisted store that all windows of the app on this device have in common. */
export function sharedRecord<State>(read: (stored: unknown) => State | null): SharedRecord<State> {
  const record = persistedRecord('local', read);
  const readText = (name: string) => getPersistStorage('local').getItem(name);
  let lastRead: string | null = null;
  let writes = 0;
  let isFollowing = false;

  return {
    ...record,
    async getItem(name) {
      lastRead = await readText(name).catch(() => {
        noteUnread(name);
        return null;
      });
      return readRecord(lastRead, read);
    },
    setItem(name, value) {
      if (isFollowing) return;
      writes++;
      const signed = { ...value, writer: WRITER };
      record.setItem(name, signed);
    },
    async follow(name, take) {
      // What this window began without comes from before, not from another one.
      if (isUnread(name)) return;
      const writesBefore = writes;
      const text = await readText(name).catch(() => null);
      if (!text || text === lastRead || text.includes(WRITER)) return;
      const stored = readRecord(text, read);
      // What was changed here meanwhile is written next, and the other windows follow that.
      if (!stored || writes !== writesBefore) return;
      lastRead = text;
      isFollowing = true;
      take(stored.state);
      isFollowing = false;
    },
    readLate: (name, take) =>
      onReadLate(name, (text) => {
        const stored = readRecord(text, read);
        if (stored) take(stored.state);
      }),
  };
}
