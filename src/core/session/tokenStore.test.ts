/*
 * Checks the token pairs of business and account against the device's secure and plain stores,
 * with spies that make the secure one fail or lag. A pair changes its access token in memory at
 * once but queues its work on the store, so the tests look at both sides: what the getters answer
 * and what is really stored. Both pairs outlive a test and are emptied after each.
 */
import { isServiceReachable } from '@/core/api/isServiceReachable';
import { keyValueStore } from '@/platform/keyValueStore';
import { secureStore } from '@/platform/secureStore';
import { accountTokenStore } from './accountTokenStore';
import { tokenStore } from './tokenStore';

// Whether the service can be reached decides if an unreadable token is given up, so the test sets
// it by hand.
jest.mock('@/core/api/isServiceReachable', () => ({ isServiceReachable: jest.fn() }));

const KEYS = ['kova.accessToken', 'kova.refreshToken'] as const;
const stored = () => Promise.all(KEYS.map((key) => secureStore.getItem(key)));

afterEach(async () => {
  // Restored first, so that clearing reaches the real store and not a spy that fails.
  jest.restoreAllMocks();
  await tokenStore.clear();
  await accountTokenStore.clear();
});

describe('the first start after an update', () => {
  it('moves the tokens out of the plain store, where newer ones win', async () => {
    await secureStore.setItem('kova.refreshToken', 'secure-refresh');
    // The access token is only here and has to move. The refresh token is in both stores, and the
    // secure one stays.
    await keyValueStore.multiSet([
      ['kova.accessToken', 'plain-access'],
      ['kova.refreshToken', 'plain-refresh'],
    ]);
    await tokenStore.hydrate();
    expect(tokenStore.getAccessToken()).toBe('plain-access');
    expect(await stored()).toEqual(['plain-access', 'secure-refresh']);
    expect(await keyValueStore.multiGet(KEYS)).toEqual(KEYS.map((key) => [key, null]));
  });

  it('leaves them for the next start when they can not be moved', async () => {
    await keyValueStore.setItem('kova.accessToken', 'plain-access');
    // Only the first write fails. The plain copy may go only after the secure one is written, or
    // the token would be lost.
    jest.spyOn(secureStore, 'setItem').mockRejectedValueOnce(new Error('No space left'));
    await expect(tokenStore.hydrate()).rejects.toThrow('No space left');
    expect(await keyValueStore.getItem('kova.accessToken')).toBe('plain-access');
    await tokenStore.hydrate();
    expect(tokenStore.getAccessToken()).toBe('plain-access');
  });
});

it('keeps the refresh token that a renewal leaves out', async () => {
  await tokenStore.persist('access-1', 'refresh-1');
  await tokenStore.persist('access-2');
  expect(await stored()).toEqual(['access-2', 'refresh-1']);
});

it('holds a new refresh token that the keystore refuses, and stores it with the next tokens', async () => {
  await tokenStore.persist('access-1', 'refresh-1');
  jest.spyOn(secureStore, 'setItem').mockRejectedValueOnce(new Error('Busy'));
  // The refresh token is written first, so its failure also keeps access-2 from being stored.
  // Memory holds refresh-2 until the next `persist` writes it along with access-3.
  await expect(tokenStore.persist('access-2', 'refresh-2')).rejects.toThrow('Busy');
  expect(await tokenStore.getRefreshToken()).toBe('refresh-2');
  await tokenStore.persist('access-3');
  expect(await stored()).toEqual(['access-3', 'refresh-2']);
});

it('signs nobody out while the keystore is slow, and forgets only with a network what it can never read', async () => {
  jest.useFakeTimers();
  const isReachable = jest.mocked(isServiceReachable).mockResolvedValue(false);
  await tokenStore.persist('access-1', 'refresh-1');
  const read = jest.spyOn(secureStore, 'getItem').mockRejectedValueOnce(new Error('Busy'));
  const readLater = tokenStore.getRefreshToken();
  // The read is tried again after a pause, which passes only when the faked timers run.
  await jest.runAllTimersAsync();
  expect(await readLater).toBe('refresh-1');

  read.mockRejectedValue(new Error('Key invalidated'));
  const readAgain = async () => {
    // Caught before the timers run, as the rejection would otherwise come while nobody handles it.
    const answer = tokenStore.getRefreshToken().catch(({ message }: Error) => message);
    await jest.runAllTimersAsync();
    return answer;
  };
  for (let read = 0; read < 5; read++) {
    expect(await readAgain()).toBe('Key invalidated');
    // Five failed reads over at least 100 seconds: neither their number nor their age may cost the
    // token while the service is out of reach.
    jest.setSystemTime(Date.now() + 20_000);
  }
  isReachable.mockResolvedValue(true);
  expect(await readAgain()).toBeNull();
  // `stored` reads through the same method, so the spy has to go before the check.
  read.mockRestore();
  jest.useRealTimers();
  expect(await stored()).toEqual(['access-1', null]);
});

it('leaves nothing behind when a sign-out follows a write that is still running', async () => {
  // Taken before the spy replaces it, or the slow version would call itself.
  const write = secureStore.setItem;
  jest.spyOn(secureStore, 'setItem').mockImplementation(async (key, text) => {
    await new Promise((resolve) => setTimeout(resolve, 5));
    return write(key, text);
  });
  // Both sign-outs are asked for while the writes still run. Each removal waits its turn, so no
  // late write brings a token back.
  await Promise.all([
    tokenStore.persist('access-1', 'refresh-1'),
    accountTokenStore.persist('access-1', 'refresh-1'),
    tokenStore.clear(),
    accountTokenStore.clear(),
  ]);
  expect(await stored()).toEqual([null, null]);
  expect(accountTokenStore.hasSession()).toBe(false);
});

it('tells at once when an account session begins and ends', async () => {
  const seen: boolean[] = [];
  const stop = accountTokenStore.subscribe(() => seen.push(accountTokenStore.hasSession()));
  await accountTokenStore.persist('access-1');
  await accountTokenStore.persist('access-2', 'refresh-2');
  const cleared = accountTokenStore.clear();
  // Checked before the clearing is awaited. The second `persist` adds no entry, since the session
  // had already begun.
  expect(seen).toEqual([true, false]);
  await cleared;

  await secureStore.setItem('kova.account.accessToken', 'access-3');
  await accountTokenStore.hydrate();
  expect(accountTokenStore.getAccessToken()).toBe('access-3');
  // An access token found alone in the store is loaded, but does not count as a session.
  expect(accountTokenStore.hasSession()).toBe(false);
  stop();
});
