import { record, type Struct, string, type, unknown } from 'superstruct';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { keyValueStore } from '@/platform/keyValueStore';
import { withinLimit } from '../api/timeLimit';
import { getPersistStorage } from './persistStorage';
import { sharedRecord } from './sharedRecord';
import { readStored } from './storedShapes';

/** More than are open on one evening. */
const KEPT = 100;
const STORE_LIMIT_MS = 3000;

type Notes<Field extends string, Value> = Readonly<Record<Field, Readonly<Record<string, Value>>>>;

type DeviceNotes<Field extends string, Value> = {
  name: string;
  /** Under which the device has them. */
  field: Field;
  value: Struct<Value, unknown>;
  /** For notes that stay after their order has ended. */
  kept?: number;
};

/**
 * What this device alone knows of records, by their ids, also after a restart. The latest ones are kept.
 */
export function createDeviceNotes<Field extends string, Value>({
  name,
  field,
  value,
  kept = KEPT,
}: DeviceNotes<Field, Value>) {
  type Known = Notes<Field, Value>;
  const shape = type({ [field]: record(string(), unknown()) });
  const asState = (notes: Known[Field]) => ({ [field]: notes }) as Known;

  /** What another version of the app has noted in a way that this one can't read. It stays there for that one. */
  let ofOthers: Readonly<Record<string, unknown>> = {};

  const notesOfDevice = sharedRecord((stored): Known | null => {
    const notes = readStored(stored, shape)?.[field];
    if (!notes) return null;
    const known = Object.entries(notes).map(([id, one]) => [id, readStored(one, value)] as const);
    const unread = known.filter(([, one]) => one === null).map(([id]) => [id, notes[id]]);
    ofOthers = Object.fromEntries(unread);
    return asState(Object.fromEntries(known.filter(([, one]) => one !== null)) as Known[Field]);
  });

  const useNotes = create<Known>()(
    persist((): Known => asState({}), {
      name,
      version: 0,
      storage: {
        ...notesOfDevice,
        setItem: (key, { state, version }) =>
          notesOfDevice.setItem(key, {
            state: asState({ ...ofOthers, ...state[field] } as Known[Field]),
            version,
          }),
      },
      // Reading the device takes time, and people may be faster.
      merge: (stored, known) =>
        asState({ ...(stored as Known | undefined)?.[field], ...known[field] }),
    }),
  );

  notesOfDevice.readLate(name, (earlier) =>
    useNotes.setState((known) => asState({ ...earlier[field], ...known[field] })),
  );

  // All notes are written at once, and would take away what only another window knows.
  keyValueStore.onChangeElsewhere((key) => {
    if (key === name) void notesOfDevice.follow(name, (notes) => useNotes.setState(notes));
  });

  function change(id: string, known: Value | null) {
    if (known !== null) {
      // It would come back once this is forgotten, and tell of a payment that was settled since.
      const { [id]: _replaced, ...left } = ofOthers;
      ofOthers = left;
    }
    const { [id]: _earlier, ...others } = useNotes.getState()[field];
    const latest = Object.entries(others).slice(1 - kept) as [string, Value][];
    const own: [string, Value][] = known === null ? [] : [[id, known]];
    useNotes.setState(asState(Object.fromEntries([...latest, ...own])));
  }

  const store = () =>
    withinLimit(getPersistStorage('local').writeNow(), { milliseconds: STORE_LIMIT_MS }).catch(
      () => undefined,
    );

  /** Takes the place of what was known; null only forgets that. */
  function note(id: string, known: Value | null) {
    change(id, known);
    // Written later, it would take away what another window notes meanwhile.
    if (keyValueStore.isShared) void store();
  }

  /**
   * To be awaited before the request that it tells of, so that the device still knows of it after a crash. At worst it
   * doesn't: one without room must not stop the till.
   */
  async function noteFirst(id: string, known: Value) {
    change(id, known);
    await store();
  }

  /** For who looks at them right after the start. */
  const whenRead = () =>
    new Promise<void>((resolve) => {
      if (useNotes.persist.hasHydrated()) resolve();
      else useNotes.persist.onFinishHydration(() => resolve());
    });

  return { useNotes, note, noteFirst, whenRead };
}
