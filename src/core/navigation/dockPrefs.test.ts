/*
 * Runs the dock preferences against the key-value store, as if the app were started anew for each
 * case. `startApp` optionally writes a record, loads a fresh copy of the module and waits for its
 * hydration; the tests then look at the state in memory or at the stored text.
 */
import { keyValueStore } from '@/platform/keyValueStore';

const KEY = 'kova-dock-prefs';

/** As when the app starts on a device that holds this record. */
async function startApp(state?: unknown) {
  if (state !== undefined) await keyValueStore.setItem(KEY, JSON.stringify({ state, version: 1 }));
  // The module hydrates once, on import. Without the reset a second `require` would return the
  // cached copy, which has already read its record.
  jest.resetModules();
  // The fresh module must get the very store instance that the test writes to and reads from.
  // Unlike `jest.mock`, `doMock` isn't hoisted, so it can use the imported variable.
  jest.doMock('@/platform/keyValueStore', () => ({ keyValueStore }));
  const dock: typeof import('./dockPrefs') = require('./dockPrefs');
  // Nobody outside can await the hydration, so this lets the pending promise callbacks run first.
  await new Promise(setImmediate);
  return { ...dock, byApp: () => dock.useDockPrefsStore.getState().byApp };
}

it('keeps order and hidden actions apart, and stores them per app', async () => {
  const { setDockOrder, toggleDockAction, resetDockPrefs } = await startApp();
  toggleDockAction('home', 'home.sell');
  toggleDockAction('home', 'home.online');
  setDockOrder('home', ['home.online', 'home.sell']);
  // The second toggle takes `home.sell` out again, so that `home.online` is the only hidden action
  // left.
  toggleDockAction('home', 'home.sell');
  setDockOrder('equipo', ['team.roles']);
  resetDockPrefs('equipo');
  // Resetting an app that has no preferences must leave the others as they are.
  resetDockPrefs('kds');
  const byApp = { home: { order: ['home.online', 'home.sell'], hidden: ['home.online'] } };
  const stored = await keyValueStore.getItem(KEY);
  expect(JSON.parse(stored ?? '')).toEqual({ state: { byApp }, version: 1 });
});

// Either list may be missing, but a wrong type in one entry or a missing state makes the app start
// with no preferences at all.
it.each([
  [{ byApp: { kds: { hidden: ['kds.screens'] } } }, { kds: { hidden: ['kds.screens'] } }],
  [{ byApp: { kds: { order: 7 } } }, {}],
  [{ byApp: { kds: null } }, {}],
  [null, {}],
])('starts with %j as %j', async (state, byApp) => {
  expect((await startApp(state)).byApp()).toEqual(byApp);
});
