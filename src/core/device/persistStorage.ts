import type { PersistStorage, StorageValue } from 'zustand/middleware';

/** "session": what belongs to the signed-in user; "local": what belongs to the device, and the cart. */
type PersistSlot = 'session' | 'local';

export type TextStorage = {
  getItem: (key: string) => Promise<string | null>;
  setItem: (key: string, text: string) => Promise<void>;
  removeItem: (key: string) => Promise<void>;
  /**
   * For records that guard money: call it right after the change. Resolves once the device holds what
   * was waiting to be written, and rejects when that fails.
   */
  writeNow?: () => Promise<void>;
};

const storages: Partial<Record<PersistSlot, TextStorage>> = {};
const warnedSlots = new Set<PersistSlot>();
const memory = new Map<string, string>();

const memoryStorage: TextStorage = {
  getItem: async (key) => memory.get(key) ?? null,
  setItem: async (key, text) => void memory.set(key, text),
  removeItem: async (key) => void memory.delete(key),
};

export function setPersistStorage(storage: TextStorage, slot: PersistSlot = 'session') {
  storages[slot] = storage;
}

/** Looks the storage up at every call, so a store may be created before start-up registers one. */
export function getPersistStorage(slot: PersistSlot = 'session'): Required<TextStorage> {
  const use = async <Result>(operation: (storage: TextStorage) => Promise<Result>) =>
    operation(storages[slot] ?? (await lateStorage(slot)));
  return {
    getItem: (key) => use((storage) => storage.getItem(key)),
    setItem: (key, text) => use((storage) => storage.setItem(key, text)),
    removeItem: (key) => use((storage) => storage.removeItem(key)),
    writeNow: () => use(async (storage) => storage.writeNow?.()),
  };
}

type Read<State> = (stored: unknown) => State | null;

/**
 * The record of a persisted store. `read` checks what the device holds and answers null for what it
 * can't use: such a record counts as missing, or its store would wait for it forever.
 */
export function persistedRecord<State>(
  slot: PersistSlot,
  read: Read<State>,
): PersistStorage<State> {
  const storage = getPersistStorage(slot);
  return {
    getItem: async (name) => readRecord(await storage.getItem(name).catch(() => null), read),
    setItem: (name, record) => void storage.setItem(name, JSON.stringify(record)),
    removeItem: (name) => void storage.removeItem(name),
  };
}

export function readRecord<State>(
  text: string | null,
  read: Read<State>,
): StorageValue<State> | null {
  if (!text) return null;
  try {
    const record = JSON.parse(text);
    const state = read(record.state);
    return state && { state, version: record.version };
  } catch {
    return null;
  }
}

async function lateStorage(slot: PersistSlot): Promise<TextStorage> {
  await Promise.resolve();
  const storage = storages[slot];
  if (storage) return storage;
  warnOnce(slot);
  return memoryStorage;
}

function warnOnce(slot: PersistSlot) {
  if (warnedSlots.has(slot)) return;
  warnedSlots.add(slot);
  // biome-ignore lint/suspicious/noConsole: only a developer can mend a start-up that forgot it.
  console.warn(
    `[pos-core] setPersistStorage(_, '${slot}') no fue registrado al momento de una operación — usando memoria. El shell debe registrarlo al boot.`,
  );
}
