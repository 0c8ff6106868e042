import type { KeyValueStore } from './types';

/** Chromium, Firefox and SQLite, each in its words. */
const NO_ROOM = /quota|dis[ck] (is )?full|no_space/i;

export const isOutOfRoom = (error: unknown) =>
  error instanceof Error && NO_ROOM.test(`${error.name} ${error.message}`);

const expendable: string[] = [];

/**
 * For texts that the app can read again elsewhere: they go before anything else is refused, the first ones first, also
 * for those after them.
 */
export const giveUpFirst = (...keys: string[]) => void expendable.push(...keys);

const listeners = new Set<(key: string) => void>();

/** Hears of each of them that had to go, so that it can be written again once there is room. */
export function onGivenUp(listener: (key: string) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Writes a text, at the cost of what is expendable. */
export async function withRoom(
  { removeItem }: Pick<KeyValueStore, 'removeItem'>,
  key: string,
  write: () => Promise<void>,
) {
  const place = expendable.indexOf(key);
  const others = place === -1 ? expendable : expendable.slice(0, place);
  for (const other of [...others, null]) {
    try {
      return await write();
    } catch (error) {
      if (other === null || !isOutOfRoom(error)) throw error;
      await removeItem(other).catch(() => undefined);
      for (const listener of listeners) listener(other);
    }
  }
}
