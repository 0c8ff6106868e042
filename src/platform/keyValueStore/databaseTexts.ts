import { gather } from './gather';
import { isOutOfRoom, withRoom } from './makeRoom';
import { tellOtherWindows } from './otherWindows';
import { transact } from './transact';
import type { KeyValueStore, SharedAccess } from './types';

/** Without a text, the key is removed. */
type Change = { readonly key: string; readonly text?: string };

/**
 * The last change of each key, until it is over. Whoever writes an earlier one by then writes this one in its place: it is
 * never followed by older texts, and nobody is told that a change is over while the device holds neither.
 */
const latest = new Map<string, Change>();

async function write(changes: readonly Change[]) {
  const keys = [...new Set(changes.map(({ key }) => key))];
  const written = transact('readwrite', (texts) =>
    keys
      .flatMap((key) => latest.get(key) ?? [])
      .map(({ key, text }) => (text === undefined ? texts.delete(key) : texts.put(text, key))),
  );
  // A page that is being closed doesn't live to see the end.
  if (document.visibilityState === 'hidden') tellOtherWindows(keys);
  await written;
  tellOtherWindows(keys);
}

/** Its end takes longer than all that is in it. */
const writeTogether = gather(write);

async function change(changes: readonly Change[]) {
  for (const one of changes) latest.set(one.key, one);
  try {
    await writeTogether(changes);
  } catch (error) {
    if (!isOutOfRoom(error)) throw error;
    await writeOneByOne(changes);
  } finally {
    for (const one of changes) if (latest.get(one.key) === one) latest.delete(one.key);
  }
}

async function writeOneByOne(changes: readonly Change[]) {
  const failures: unknown[] = [];
  for (const one of changes) {
    await withRoom(databaseTexts, one.key, () => write([one])).catch((error) =>
      failures.push(error),
    );
  }
  if (failures.length > 0) throw failures[0];
}

const readTogether = gather(async (keys: readonly string[]) => {
  await behindChanges();
  const texts = await transact('readonly', (all) => keys.map((key) => all.get(key)));
  return new Map<string, string | undefined>(keys.map((key, place) => [key, texts[place]]));
});

/** What was changed just before is asked for first, and a database keeps to the order. */
const behindChanges = () => Promise.resolve();

export const databaseTexts: Omit<KeyValueStore, keyof SharedAccess> = {
  getItem: async (key) => (await readTogether([key])).get(key) ?? null,
  async multiGet(keys) {
    const texts = await readTogether(keys);
    return keys.map((key) => [key, texts.get(key) ?? null]);
  },
  async getAllKeys() {
    await behindChanges();
    const [keys] = await transact('readonly', (texts) => [texts.getAllKeys()]);
    return keys.map(String);
  },
  setItem: (key, text) => change([{ key, text }]),
  multiSet: (entries) => change(entries.map(([key, text]) => ({ key, text }))),
  removeItem: (key) => change([{ key }]),
  multiRemove: (keys) => change(keys.map((key) => ({ key }))),
};
