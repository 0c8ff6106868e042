/*
 * Runs the whole start-up sequence over HTTP against a demo service, with only the configuration,
 * the router and the recovery of the live link mocked. One demo serves all tests, and each test
 * steers it through its switches. The stores are shared as well, so the first test leaves the
 * business at its end, and the later ones start without a session. That first test also depends on
 * its place: it needs an API client that no bootstrapApi has wired yet.
 */
import { router } from 'expo-router';
import { accountApi } from '@/core/api/accountApi';
import { apiClient } from '@/core/api/apiClient';
import { env } from '@/core/config/env';
import '@/core/device/writeBehindStorage';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { type Demo, startDemo } from '#demo/startDemo';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { establishSession } from '@/core/session/signIn';
import { leaveBusiness } from '@/core/session/signOut';
import type { BusinessSession } from '@/core/session/types';
import { flushOffline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { getSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { secureStore } from '@/platform/secureStore';
import { findProblems } from '../../../scripts/crash/findProblems';
import { createRandom } from '../../../scripts/crash/random';
import { BOLDO, queueSale, sampleSale } from '../../../scripts/crash/sampleSales';
import '../steps/offlineQueue';
import { bootstrapApi } from './bootstrapApi';

/**
 * Jest lifts its mock calls above the imports, and lets their factories use outer variables whose
 * names begin with "mock". Both constants are read when the mocked functions run, by which time
 * they are set.
 */
const mockManagers: { dispose: jest.Mock }[] = [];
const mockStopWatching = jest.fn();

jest.mock('@/core/config/env', () => ({ env: { apiBaseUrl: '', storefrontOrigin: '' } }));
jest.mock('expo-router', () => ({ router: { navigate: jest.fn() } }));
jest.mock('@/domain/live/realtime/socketRecovery', () => ({
  createSocketRecoveryManager() {
    const manager = { trigger: jest.fn(), dispose: jest.fn() };
    mockManagers.push(manager);
    return manager;
  },
  startForegroundSocketRecovery: () => mockStopWatching,
}));

let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  // The demo's address is known only now. It goes into the same object that the modules have
  // imported, before the first bootstrapApi hands it to the clients.
  Object.assign(env, { apiBaseUrl: demo.apiUrl });
});

afterAll(() => demo.close());

it('sends the sales of an earlier run, even when the session can not be renewed yet', async () => {
  const body = JSON.stringify({ email: BOLDO.email, password: SAMPLE_PASSWORD });
  // Plain fetch, because nothing has given the API client an address yet.
  const answer = await fetch(`${demo.apiUrl}/auth/login`, { method: 'POST', body });
  await establishSession((await answer.json()) as BusinessSession);
  useCurrentUserStore.getState().setActiveBranch(BOLDO.locationId);
  const sale = sampleSale('sale', BOLDO, createRandom(1));
  await queueSale(getSyncStore(), sale);
  // Nothing is wired so far, so this attempt delivers nothing and the sale stays queued, like one
  // from an earlier run.
  await flushOffline();
  expect(demo.state.orders.size).toBe(0);

  // The renewal gets a 503, which says nothing about the session itself. bootstrapApi must still
  // get as far as flushing the queue.
  demo.switches.add({ path: 'auth/refresh', answer: { status: 503 } });
  await bootstrapApi();
  // bootstrapApi does not wait for the flush, so this polls the queue until it is empty. A sale
  // that never leaves shows up as a timeout.
  while ((await getSyncStore().all()).length > 0) await new Promise((done) => setTimeout(done, 5));
  expect(findProblems(demo.state, [sale])).toEqual([]);
  await leaveBusiness();
});

it('reaches the service although the stored tokens could not be restored', async () => {
  await keyValueStore.setItem('kova.refreshToken', 'from the plain store');
  // A hydration that fails must not keep bootstrapApi from connecting the API: it waits for both
  // token stores to settle, whether or not they succeed.
  const setItem = jest.spyOn(secureStore, 'setItem').mockRejectedValue(new Error('Locked'));
  await bootstrapApi();
  setItem.mockRestore();
  await keyValueStore.removeItem('kova.refreshToken');
  expect(await apiClient.get('app-release').json()).toMatchObject({ latest: null });
});

it('leaves people where they are when a code is refused and no session was there to end', async () => {
  await bootstrapApi();
  demo.switches.add({ path: '**', times: 2, answer: { status: 401 } });
  await expect(apiClient.post('invitations/wrong/accept')).rejects.toMatchObject({ status: 401 });
  // Nobody is signed in here, and both ways of ending a session return before they navigate when
  // there is none.
  await expect(accountApi.verifyMfa('challenge', '000000')).rejects.toMatchObject({ status: 401 });
  expect(router.navigate).not.toHaveBeenCalled();
});

it('stops the earlier recovery of the live link when it runs again', async () => {
  await bootstrapApi();
  const earlier = mockManagers.at(-1);
  // The run above has itself stopped the recovery of the test before. Counting anew leaves just
  // the one stop that the second run causes.
  mockStopWatching.mockClear();
  await bootstrapApi();
  expect(earlier?.dispose).toHaveBeenCalledTimes(1);
  expect(mockStopWatching).toHaveBeenCalledTimes(1);
  expect(mockManagers.at(-1)?.dispose).not.toHaveBeenCalled();
});
