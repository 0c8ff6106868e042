import { create } from 'zustand';
import { keyValueStore } from '@/platform/keyValueStore';

type Change<State> = (state: State) => Partial<State>;

type DeviceStore<State> = {
  /** As the device knows it: the key and its text outlive every release. */
  key: string;
  initial: State;
  /** What the stored text says; null for one that can't be used. It may throw on such a one. */
  read: (text: string) => State | null;
  write?: (state: State) => string;
};

/**
 * A store for what people choose on this device, whoever uses it. Change it with `change`: what is set
 * directly holds until the next start. Call `hydrate` as soon as the choice is needed. Sales and sessions
 * are kept by `persistedRecord`.
 */
export function deviceStore<State extends object>({
  key,
  initial,
  read,
  write = JSON.stringify,
}: DeviceStore<State>) {
  type Whole = State & { hydrated: boolean };
  const useStore = create<Whole>()(() => ({ ...initial, hydrated: false }));
  /** What was chosen before the device answered, which is the later choice; null afterwards. */
  let early: Change<State>[] | null = [];
  let reading: Promise<void> | null = null;

  async function load() {
    const text = await keyValueStore.getItem(key).catch(() => undefined);
    if (text === undefined) {
      // Nothing is written over what could not be read: the next change asks for it again.
      reading = null;
      return useStore.setState({ hydrated: true } as Partial<Whole>);
    }
    let stored = text === null ? null : usable(text);
    const changes = early ?? [];
    early = null;
    if (stored) for (const next of changes) stored = { ...stored, ...next(stored) };
    useStore.setState({ ...stored, hydrated: true } as Partial<Whole>);
    if (changes.length > 0) save();
  }

  function usable(text: string): State | null {
    try {
      return read(text);
    } catch {
      return null;
    }
  }

  /** Reads the device once, however many wait for it. */
  function hydrate() {
    reading ??= load();
    return reading;
  }

  function save() {
    const { hydrated: _hydrated, ...state } = useStore.getState();
    // The next change writes it whole again.
    keyValueStore.setItem(key, write(state as unknown as State)).catch(() => undefined);
  }

  function change(next: Change<State>) {
    useStore.setState((state) => next(state) as Partial<Whole>);
    if (!early) return save();
    early.push(next);
    void hydrate();
  }

  return { useStore, change, hydrate };
}
