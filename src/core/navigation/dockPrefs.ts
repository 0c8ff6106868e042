/*
 * Holds the arrangement of each app's dock on the device: the order of its actions and the hidden
 * ones. Importing the module starts reading the stored record; until that is done, the store shows
 * no preferences. The exported setters all go through `change` and build new objects, so that
 * subscribers notice the difference.
 */
import { deviceStore } from '@/core/device/deviceStore';

/**
 * Ids are kept as plain strings and may name actions that no longer exist; whoever applies them
 * has to cope with that.
 */
export type DockPrefs = {
  readonly order?: readonly string[];
  readonly hidden?: readonly string[];
};

type ByApp = Readonly<Record<string, DockPrefs>>;

const { useStore, change, hydrate } = deviceStore<{ byApp: ByApp }>({
  key: 'kova-dock-prefs',
  initial: { byApp: {} },
  // One malformed entry rejects the whole record: with a valid `home` and a `kds` whose order is
  // 7, both are dropped.
  read(text) {
    const { byApp } = JSON.parse(text).state;
    return Object.values<Partial<DockPrefs>>(byApp).every(isDockPrefs) ? { byApp } : null;
  },
  write: (state) => JSON.stringify({ state, version: 1 }),
});

// Deliberately not awaited, since an import can't wait; components render with the initial state
// and again after the change.
void hydrate();

export const useDockPrefsStore = useStore;

/**
 * Undefined for an app that was never arranged. Changing another app keeps this entry's identity,
 * so it causes no new render here.
 */
export const useDockPrefs = (appId: string): DockPrefs | undefined =>
  useStore((state) => state.byApp[appId]);

/**
 * An app without an entry starts from an empty one, so `next` never has to deal with undefined.
 */
const changeApp = (appId: string, next: (prefs: DockPrefs) => DockPrefs) =>
  change(({ byApp }) => ({ byApp: { ...byApp, [appId]: next(byApp[appId] ?? {}) } }));

/**
 * Replaces the whole order and leaves the hidden actions alone.
 */
export const setDockOrder = (appId: string, order: readonly string[]) =>
  changeApp(appId, (prefs) => ({ ...prefs, order }));

export const toggleDockAction = (appId: string, actionId: string) =>
  changeApp(appId, (prefs) => ({ ...prefs, hidden: toggled(prefs.hidden ?? [], actionId) }));

/**
 * Removes the entry instead of emptying it, which brings back the default dock.
 */
export const resetDockPrefs = (appId: string) =>
  change(({ byApp: { [appId]: _removed, ...byApp } }) => ({ byApp }));

/** For signing out. */
export const forgetDockPrefs = () => change(() => ({ byApp: {} }));

/**
 * The record comes from `JSON.parse`, so its type is only a claim. Null must be ruled out before
 * its properties are read.
 */
const isDockPrefs = (prefs: Partial<DockPrefs> | null) =>
  prefs !== null && [prefs.order, prefs.hidden].every((ids) => ids === undefined || isIdList(ids));

const isIdList = (ids: unknown) => Array.isArray(ids) && ids.every((id) => typeof id === 'string');

/**
 * With `['a', 'b']`, toggling `a` gives `['b']` and toggling it again gives `['b', 'a']`: a
 * returning id goes to the end.
 */
const toggled = (ids: readonly string[], id: string) =>
  ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];
