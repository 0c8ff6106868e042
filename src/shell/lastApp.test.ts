/*
 * Tests how the last app is read from the device and tracked by path: one read for several
 * callers, a failed read, and an app opened while the read is still under way.
 */
import { renderHook } from '@testing-library/react-native';
import { usePathname } from 'expo-router';
import { keyValueStore } from '@/platform/keyValueStore';
import * as lastApp from './lastApp';

jest.mock('expo-router', () => ({ usePathname: jest.fn() }));
jest.mock('@/platform/keyValueStore', () => ({
  keyValueStore: { getItem: jest.fn(), setItem: jest.fn(async () => undefined) },
}));

const getItem = jest.mocked(keyValueStore.getItem);
const setItem = jest.mocked(keyValueStore.setItem);

// This clears the recorded calls but keeps the implementations, so `setItem` still resolves.
beforeEach(() => jest.clearAllMocks());

it('reads the device once, and takes a failure for nothing stored', async () => {
  getItem.mockResolvedValue('kds');
  const app = startApp();
  expect(app.peekLastApp()).toBeUndefined();
  // Both calls start before the device has answered and share a single read.
  expect(await Promise.all([app.readLastApp(), app.readLastApp()])).toEqual(['kds', 'kds']);
  expect(getItem).toHaveBeenCalledTimes(1);

  getItem.mockRejectedValue(new Error('disk'));
  expect(await startApp().readLastApp()).toBeNull();
});

it('an app opened before the device answered wins over the stored one', async () => {
  getItem.mockResolvedValue('kds');
  // The first test used isolated copies, so this shared module has not read anything yet. The read
  // starts before the tracking and is awaited after it.
  const read = lastApp.readLastApp();
  const open = (path: string) => jest.mocked(usePathname).mockReturnValue(path);

  open('/catalog');
  const { rerender } = renderHook(lastApp.useTrackLastApp);
  for (const path of ['/catalog/menus', '/activity', '/catalog', '/orders/7']) {
    open(path);
    rerender(undefined);
  }
  expect(await read).toBe('rurezo');
  expect(lastApp.peekLastApp()).toBe('rurezo');
  // Five paths lead to one write, because only a change to another known app is stored.
  expect(setItem.mock.calls.map(([, appId]) => appId)).toEqual(['rurezo']);
});

/** A module that has read nothing yet, as after a start. */
function startApp() {
  let started = lastApp;
  jest.isolateModules(() => {
    require('#tests/device/keepInMemory');
    started = require('./lastApp');
  });
  return started;
}
