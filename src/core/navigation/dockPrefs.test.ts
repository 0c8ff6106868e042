import { setPersistStorage } from '@/core/session/persistStorage';
import { useDockPrefsStore } from './dockPrefs';

const KEY = 'kova-dock-prefs';
const device = new Map<string, string>();

beforeAll(() =>
  setPersistStorage(
    {
      getItem: async (key) => device.get(key) ?? null,
      setItem: async (key, text) => void device.set(key, text),
      removeItem: async (key) => void device.delete(key),
    },
    'local',
  ),
);

it('keeps order and hidden actions apart, and stores them per app', () => {
  const { setOrder, toggleHidden, resetApp } = useDockPrefsStore.getState();
  toggleHidden('home', 'home.sell');
  toggleHidden('home', 'home.online');
  setOrder('home', ['home.online', 'home.sell']);
  toggleHidden('home', 'home.sell');
  setOrder('equipo', ['team.roles']);
  resetApp('equipo');
  resetApp('kds');
  const byApp = { home: { order: ['home.online', 'home.sell'], hidden: ['home.online'] } };
  expect(JSON.parse(device.get(KEY) ?? '')).toEqual({ state: { byApp }, version: 1 });
});

it.each([
  [{ byApp: { kds: { hidden: ['kds.screens'] } } }, { kds: { hidden: ['kds.screens'] } }],
  [{ byApp: { kds: { order: 7 } } }, {}],
  [{ byApp: { kds: null } }, {}],
  [null, {}],
])('starts with %j as %j', async (state, byApp) => {
  useDockPrefsStore.setState({ byApp: {} });
  device.set(KEY, JSON.stringify({ state, version: 1 }));
  await useDockPrefsStore.persist.rehydrate();
  expect(useDockPrefsStore.getState().byApp).toEqual(byApp);
});
