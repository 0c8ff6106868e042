import { number } from 'superstruct';
import { deviceMemory } from '#tests/device/keyValueStore';
import type { CurrentUser } from '@/core/session/types';
import { keyValueStore } from '@/platform/keyValueStore';

type AppStateListener = (isActive: boolean) => void;

const mockAppStateListeners: AppStateListener[] = [];

jest.mock('@/platform/appState', () => ({
  appState: {
    isActive: () => true,
    subscribe: (listener: AppStateListener) => mockAppStateListeners.push(listener),
  },
}));

const written = jest.spyOn(keyValueStore, 'multiSet');
const warned = jest.spyOn(console, 'warn').mockImplementation();

/** The app's modules as a fresh start loads them: the store first, its storage right after. */
function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/keyValueStore', () => ({ keyValueStore }));
  const { useCurrentUserStore, hydrateUserFromLogin } = jest.requireActual<
    typeof import('@/core/session/currentUserStore')
  >('@/core/session/currentUserStore');
  const { onClearUser } = jest.requireActual<typeof import('@/core/session/clearUserHooks')>(
    '@/core/session/clearUserHooks',
  );
  const { writeBehindStorage } =
    jest.requireActual<typeof import('./writeBehindStorage')>('./writeBehindStorage');
  return {
    store: useCurrentUserStore,
    hydrateUserFromLogin,
    onClearUser,
    storage: writeBehindStorage,
  };
}

const settle = () => jest.advanceTimersByTimeAsync(0);

const ana = { id: 'u1', tenantId: 't1' } as NonNullable<CurrentUser['user']>;

const defaults = {
  user: null,
  permissions: {},
  activeBranchId: null,
  inventoryMode: null,
  purchaseOrderApprovalRequired: false,
  taxRate: 0,
  taxMode: 'INCLUSIVE',
  branchTaxModes: {},
  timeZone: 'America/Santiago',
  isSessionOver: false,
};

beforeEach(async () => {
  jest.useFakeTimers();
  await keyValueStore.multiRemove(['kova-current-user', 'a', 'b']);
  mockAppStateListeners.length = 0;
  jest.clearAllMocks();
});

describe('writing behind', () => {
  it('gathers the writes of 300 ms, and reads what is still waiting', async () => {
    const { storage } = startApp();
    await settle();
    for (let count = 1; count <= 10; count++) await storage.setItem('a', `a${count}`);
    await storage.setItem('b', 'b1');
    expect(await storage.getItem('a')).toBe('a10');
    await jest.advanceTimersByTimeAsync(299);
    expect(written).not.toHaveBeenCalled();
    await jest.advanceTimersByTimeAsync(1);
    expect(written.mock.calls).toEqual([
      [
        [
          ['a', 'a10'],
          ['b', 'b1'],
        ],
      ],
    ]);
    expect(await storage.getItem('a')).toBe('a10');
  });

  it('writes at once when asked to and when the app leaves the foreground', async () => {
    const { storage } = startApp();
    await storage.setItem('a', 'paid');
    await storage.writeNow();
    expect(await keyValueStore.getItem('a')).toBe('paid');
    await storage.setItem('a', 'left');
    for (const report of mockAppStateListeners) report(false);
    await settle();
    expect(await keyValueStore.getItem('a')).toBe('left');
  });

  it('says when it could not write at once, and carries on', async () => {
    const { storage } = startApp();
    written.mockRejectedValueOnce(new Error('disk full'));
    await storage.setItem('a', 'huge');
    await expect(storage.writeNow()).rejects.toThrow('disk full');
    await storage.setItem('b', 'small');
    await storage.writeNow();
    expect(written).toHaveBeenLastCalledWith([['b', 'small']]);
  });

  it('writes all that fits, whatever the device has no room for', async () => {
    const { storage } = startApp();
    await keyValueStore.setItem('b', 'a dish');
    deviceMemory.size = deviceMemory.used();
    await storage.setItem('a', 'huge');
    await storage.setItem('b', 'none');
    await expect(storage.writeNow()).rejects.toThrow('full');
    deviceMemory.size = Number.POSITIVE_INFINITY;
    expect(await keyValueStore.multiGet(['a', 'b'])).toEqual([
      ['a', null],
      ['b', 'none'],
    ]);
  });

  it('keeps a newer text that arrives while the device is writing', async () => {
    const { storage } = startApp();
    await storage.setItem('a', 'same');
    const saved = storage.writeNow();
    await storage.removeItem('a');
    await storage.setItem('a', 'same');
    await saved;
    await jest.advanceTimersByTimeAsync(300);
    expect(await keyValueStore.getItem('a')).toBe('same');
  });

  it('leaves the newer of two texts, however slow the device is', async () => {
    const { storage } = startApp();
    written.mockImplementationOnce(async ([[key, text] = ['', '']]) => {
      await new Promise((later) => setTimeout(later, 100));
      await keyValueStore.setItem(key, text);
    });
    await storage.setItem('a', 'sold');
    const saved = [storage.writeNow()];
    await storage.setItem('a', 'next');
    saved.push(storage.writeNow());
    await jest.advanceTimersByTimeAsync(100);
    await Promise.all(saved);
    expect(await keyValueStore.getItem('a')).toBe('next');
  });

  it('forgets a waiting text together with the stored one', async () => {
    const { storage } = startApp();
    await keyValueStore.setItem('a', 'old');
    await storage.setItem('a', 'new');
    await storage.removeItem('a');
    await jest.advanceTimersByTimeAsync(300);
    expect(await keyValueStore.getItem('a')).toBeNull();
  });
});

describe('the current user', () => {
  it('outlives the app', async () => {
    const before = startApp();
    before.hydrateUserFromLogin({
      accessToken: 'a',
      refreshToken: 'r',
      user: ana,
      effectivePermissions: { POS_REFUND: { scope: 'TENANT_ONLY' } },
      inventoryMode: 'CENTRALIZED',
      features: ['beta'],
      taxRate: 19,
      timeZone: null,
    });
    before.store.getState().setActiveBranch('b1');
    await before.storage.writeNow();

    const { store } = startApp();
    expect(store.persist.hasHydrated()).toBe(false);
    await settle();
    expect(store.persist.hasHydrated()).toBe(true);
    expect(JSON.parse(JSON.stringify(store.getState()))).toEqual({
      ...defaults,
      user: ana,
      permissions: { POS_REFUND: { scope: 'TENANT_ONLY' } },
      activeBranchId: 'b1',
      inventoryMode: 'CENTRALIZED',
      taxRate: 19,
    });
    expect(warned).not.toHaveBeenCalled();
  });

  it.each([
    ['cut off', '{"state":{"user":{"id":"u1"'],
    ['without a state', '{"version":0}'],
    ['without a readable user', '{"state":{"user":"u1","permissions":{}},"version":0}'],
    ['without grants', '{"state":{"user":{"id":"u1"},"permissions":null},"version":0}'],
  ])('is signed out when the record is %s', async (_case, record) => {
    await keyValueStore.setItem('kova-current-user', record);
    const { store } = startApp();
    await settle();
    expect(store.persist.hasHydrated()).toBe(true);
    expect(store.getState()).toMatchObject(defaults);
  });

  it('is signed out even when a clean-up fails', async () => {
    const { store, onClearUser } = startApp();
    await settle();
    store.getState().setUser(ana, {});
    store.getState().markPasswordSet();
    expect(store.getState().user?.hasPassword).toBe(true);
    const seen: unknown[] = [];
    onClearUser(() => seen.push(store.getState().user?.id));
    onClearUser(() => {
      throw new Error('no socket');
    });
    expect(() => store.getState().clearUser()).toThrow('no socket');
    expect(seen).toEqual(['u1']);
    expect(store.getState()).toMatchObject(defaults);
    store.getState().markPasswordSet();
    expect(store.getState().user).toBeNull();
  });
});

it('notes on the device keep what only a newer version can read, until something takes its place', async () => {
  const stored = { a: 1, b: { of: 'a newer one' } };
  await keyValueStore.setItem('notes', JSON.stringify({ state: { sums: stored }, version: 0 }));
  const { storage } = startApp();
  const { createDeviceNotes } = jest.requireActual<typeof import('./deviceNotes')>('./deviceNotes');
  const { useNotes, note } = createDeviceNotes({ name: 'notes', field: 'sums', value: number() });
  await settle();
  expect(useNotes.getState().sums).toEqual({ a: 1 });
  note('c', 3);
  await storage.writeNow();
  const onDevice = async () => JSON.parse((await keyValueStore.getItem('notes')) ?? '').state.sums;
  expect(await onDevice()).toEqual({ ...stored, c: 3 });
  for (const known of [2, null]) note('b', known);
  await storage.writeNow();
  expect(await onDevice()).toEqual({ a: 1, c: 3 });
});
