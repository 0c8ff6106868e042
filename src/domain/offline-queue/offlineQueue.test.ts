/*
 * Drives the offline queue end to end against a demo server. Sales go into the current sync store,
 * a mocked network report or a call to flushOffline sends them, and an empty answer from
 * findProblems means that the server's state fits the sales made. The demo, the store, the line
 * state and the random sequence are shared by the tests, so their order counts: the first one
 * needs an API client that nobody has configured yet, and the group after it starts each test
 * offline, signed in and with an emptied queue.
 */
import { apiClient, configureApiClient, setEnvConfig } from '@/core/api/apiClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { hydrateUserFromLogin, useCurrentUserStore } from '@/core/session/currentUserStore';
import { establishSession } from '@/core/session/signIn';
import { tokenStore } from '@/core/session/tokenStore';
import type { BusinessSession } from '@/core/session/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { secureStore } from '@/platform/secureStore';
import '@/core/session/writeBehindStorage';
import type { PosOrder } from '@/domain/orders/types';
import type { NetworkState } from '@/platform/network/types';
import { SAMPLE_PASSWORD } from '../../../demo/seed/people';
import { type Demo, startDemo } from '../../../demo/startDemo';
import { findProblems } from '../../../scripts/crash/findProblems';
import { createRandom } from '../../../scripts/crash/random';
import {
  ALIWEN,
  BOLDO,
  queueSale,
  type SampleSale,
  sampleSale,
} from '../../../scripts/crash/sampleSales';
import { KeyValueSyncStore } from './keyValueSyncStore';
import { flushOffline, isOnline, startOfflineQueue } from './offlineQueue';
import { discardSyncItems, resetSyncItems } from './syncQueue';
import { getSyncStore } from './syncStore';

/**
 * Jest hoists the mock factory above this line and lets it use outer variables only if their names
 * start with "mock". Reading it inside subscribe is early enough, as that first runs in beforeAll.
 */
const mockNetwork: { report: (state: NetworkState) => void } = { report: () => {} };
jest.mock('@/platform/network', () => ({
  network: {
    subscribe(listener: (state: NetworkState) => void) {
      mockNetwork.report = listener;
    },
  },
}));

const RECORD = '@kova/sync-queue';

let demo: Demo;
/**
 * The fixed seed gives the same sales on each run, as long as the tests draw them in the same
 * order.
 */
const random = createRandom(7);
let salesMade = 0;

/**
 * Draws until a sale has the wanted kind and a discount, so that there is an adjustment to send
 * for each one. The counter also rises for rejected draws, which keeps the names unique.
 */
function newSale(kind: SampleSale['kind'] = 'cash', place = BOLDO): SampleSale {
  const sale = sampleSale(`sale ${salesMade++}`, place, random);
  return sale.kind === kind && sale.input.discount ? sale : newSale(kind, place);
}

const queue = (...sales: SampleSale[]) =>
  Promise.all(sales.map((sale) => queueSale(getSyncStore(), sale)));

const queued = async () => getSyncStore().all();

/**
 * A reachability of null means not known yet, and the queue treats it as up: only false counts as
 * down.
 */
const setLine = (isUp: boolean) =>
  mockNetwork.report({ isConnected: isUp, isInternetReachable: isUp ? null : false });

/**
 * Uses plain fetch, so it works before the API client is configured and leaves the current session
 * alone.
 */
async function sessionOf({ email }: typeof BOLDO): Promise<BusinessSession> {
  const answer = await fetch(`${demo.apiUrl}/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ email, password: SAMPLE_PASSWORD }),
  });
  return (await answer.json()) as BusinessSession;
}

/**
 * Tokens go first: a change of user makes the queue look up the tenant, which is null without an
 * access token. The user is set without waiting for the tokens to be stored; the caller can await
 * that.
 */
function enter(session: BusinessSession) {
  const stored = tokenStore.persist(session.accessToken, session.refreshToken);
  hydrateUserFromLogin(session);
  return stored;
}

const signIn = async (place = BOLDO) => enter(await sessionOf(place));

async function signOut() {
  await tokenStore.clear();
  useCurrentUserStore.getState().clearUser();
}

const sent = () => demo.switches.received.filter(({ path }) => path.startsWith('pos-orders'));

// Started once for all tests, because each start would add another subscriber to the user store.
beforeAll(async () => {
  demo = await startDemo();
  startOfflineQueue();
});

afterEach(() => jest.restoreAllMocks());
afterAll(() => demo.close());

it('waits until the API is set up and somebody is signed in', async () => {
  // No network report has come yet, so the line state is still null and counts as online.
  expect(isOnline()).toBe(true);
  setLine(true);
  await signIn();
  const sale = newSale();
  await queue(sale);
  await flushOffline();
  expect(sent()).toEqual([]);

  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
  configureApiClient({
    getAccessToken: tokenStore.getAccessToken,
    getRefreshToken: tokenStore.getRefreshToken,
    onRefreshed: tokenStore.persist,
    onLogout: () => void signOut(),
  });
  // Setting up the API notifies nobody. Signing in again changes the user store, and the tenant
  // now goes from null to a real id, which is what starts a pass.
  await signIn();
  await flushOffline();
  expect(findProblems(demo.state, [sale])).toEqual([]);
});

describe('with the API set up', () => {
  beforeEach(async () => {
    // Offline comes first, so that a pass started by signing in does not send what an earlier test
    // left behind.
    setLine(false);
    demo.reset();
    await signIn();
    await discardSyncItems(
      getSyncStore(),
      (await queued()).map(({ id }) => id),
    );
  });

  describe('a sale is on the device before anything is sent', () => {
    it('with all its writes at once', async () => {
      const write = jest.spyOn(keyValueStore, 'setItem');
      await queue(newSale('split'));
      expect(write).toHaveBeenCalledTimes(1);
      const record = JSON.parse((await keyValueStore.getItem(RECORD)) ?? '');
      expect(record.items).toEqual(await queued());
      expect(record.items).toHaveLength(4);
    });

    it('or else not sold at all, so that the retry stores it', async () => {
      const sale = newSale();
      // Only the first write fails. The store writes to the device before it changes its memory,
      // so the sale must not be left in either; otherwise the retry below would be dropped as a
      // duplicate.
      jest.spyOn(keyValueStore, 'setItem').mockRejectedValueOnce(new Error('disk full'));
      await expect(queue(sale)).rejects.toThrow('disk full');
      setLine(true);
      await flushOffline();
      expect(sent()).toEqual([]);

      await queue(sale);
      await flushOffline();
      expect(findProblems(demo.state, [sale])).toEqual([]);
    });
  });

  describe('one pass at a time', () => {
    it('whoever asks for it, and another one for those who asked meanwhile', async () => {
      const [early, late] = [newSale(), newSale()];
      await queue(early);
      demo.switches.add({ path: 'pos-orders', delayMs: 50 });
      setLine(true);
      // Going online has already started a pass, so both calls get the same follow-up pass. The
      // delay keeps the first one busy while the late sale is queued, and two order requests in
      // total show that neither sale was sent twice.
      const passes = [flushOffline(), flushOffline()];
      await queue(late);
      await Promise.all(passes);
      expect(findProblems(demo.state, [early, late])).toEqual([]);
      expect(sent().filter(({ path }) => path === 'pos-orders')).toHaveLength(2);
    });
  });

  describe('a repeat is harmless', () => {
    it.each([
      ['order', 'pos-orders'],
      ['discount', 'pos-orders/*/adjustments'],
      ['payment', 'pos-orders/*/payments'],
      ['completion', 'pos-orders/*/payments/*/complete'],
    ])('after the answer to the %s was lost', async (_, path) => {
      // The server may or may not name the existing record in its conflict answer, and the queue
      // has to finish the sale either way.
      for (const conflictsNameTheRecord of [true, false]) {
        demo.reset();
        await signIn();
        demo.settings.conflictsNameTheRecord = conflictsNameTheRecord;
        const sales = [newSale(), newSale('split'), newSale('tab')];
        await queue(...sales);
        // The server carries out the write but the answer never arrives, so the client can't tell
        // it from a failure and has to repeat it.
        demo.switches.add({ method: 'POST', path, times: sales.length, lose: 'answer' });
        setLine(true);
        await flushOffline();
        const left = await queued();
        expect(left.length).toBeGreaterThan(0);

        await resetSyncItems(
          getSyncStore(),
          left.map(({ id }) => id),
        );
        await flushOffline();
        expect(findProblems(demo.state, sales)).toEqual([]);
        expect(await queued()).toEqual([]);
        // The next round needs the line down again, so that its sales are all queued before
        // anything is sent.
        setLine(false);
      }
    });

    it('when the order had been created before the network went away', async () => {
      const sale = newSale();
      const { createDto } = sale.input;
      const { id: orderId } = await apiClient
        .post('pos-orders', { json: createDto })
        .json<PosOrder>();
      // With the order id known, only the remaining writes are due: the single order request
      // counted below is the one made directly.
      const known = { ...sale, input: { ...sale.input, orderId } } as SampleSale;
      await queue(known);
      setLine(true);
      await flushOffline();
      expect(findProblems(demo.state, [sale])).toEqual([]);
      expect(sent().filter(({ path }) => path === 'pos-orders')).toHaveLength(1);
    });

    it('when a checkout runs again, before or after the first was sent', async () => {
      const sale = newSale();
      // The same sale twice at once: the store's lock runs one enqueue after the other, and the
      // second finds the deduplication keys of the first.
      await queue(sale, sale);
      const once = await queued();
      await queue(sale);
      expect(await queued()).toEqual(once);
      setLine(true);
      await flushOffline();
      // The sent items have left the queue and their keys with them, so the store accepts the sale
      // again. This time the server has to recognise the repeat.
      await queue(sale);
      await flushOffline();
      expect(findProblems(demo.state, [sale])).toEqual([]);
      expect(await queued()).toEqual([]);
    });
  });

  describe('an unsent sale never disappears by itself', () => {
    it('while another business is signed in, or nobody', async () => {
      const [lunch, coffee] = [newSale(), newSale('cash', ALIWEN)];
      await queue(lunch);
      await signOut();
      setLine(true);
      await flushOffline();
      expect(sent()).toEqual([]);

      await signIn(ALIWEN);
      await queue(coffee);
      await flushOffline();
      // Only the coffee has arrived. The lunch belongs to the other business and stays queued
      // until that one is back.
      expect(findProblems(demo.state, [coffee])).toEqual([]);

      await signOut();
      await signIn();
      await flushOffline();
      expect(findProblems(demo.state, [lunch, coffee])).toEqual([]);
    });

    it('nor is sent by another business that signs in during a pass', async () => {
      const sale = newSale();
      await queue(sale);
      const other = await sessionOf(ALIWEN);
      const write = secureStore.setItem;
      // Slow secure storage stretches the change of session, so that the running pass meets it
      // half done.
      jest.spyOn(secureStore, 'setItem').mockImplementation(async (key, text) => {
        await new Promise((resolve) => setTimeout(resolve, 30));
        await write(key, text);
      });
      let entering = Promise.resolve();
      // Starts the change of session at the moment a payment is requested. Returning false keeps
      // the switch from matching, so the request itself is handled as usual.
      const switchBusiness = () => {
        entering = establishSession(other);
        return false;
      };
      demo.switches.add({ path: 'pos-orders/*/payments', when: switchBusiness });
      setLine(true);
      await flushOffline();
      const names = sent().map(({ headers }) => headers.authorization);
      expect(names).not.toContain(`Bearer ${other.accessToken}`);
      await entering;

      await signIn();
      await flushOffline();
      expect(findProblems(demo.state, [sale])).toEqual([]);
    });

    it('when the session ends during a pass', async () => {
      const sales = [newSale(), newSale()];
      await queue(...sales);
      const before = await queued();
      demo.switches.add({ path: 'pos-orders', times: 2, answer: { status: 401 } });
      // The refused refresh ends the session through onLogout.
      demo.switches.add({ path: 'auth/refresh', answer: { status: 401 } });
      setLine(true);
      await flushOffline();
      expect(useCurrentUserStore.getState().user).toBeNull();
      // Compares whole items, so an ended session must not even use up one of their retries.
      expect(await queued()).toEqual(before);
    });

    it('when the device does not answer, or no longer makes sense', async () => {
      const notices = jest.fn();
      setToastAdapter({ add: notices });
      await queue(newSale('split'));
      const whole = (await keyValueStore.getItem(RECORD)) ?? '';

      jest.spyOn(keyValueStore, 'getItem').mockRejectedValueOnce(new Error('busy'));
      // A new store has nothing in memory and must read the device. The failed read rejects the
      // sale instead of passing for an empty queue, and the next read starts afresh.
      const store = new KeyValueSyncStore();
      await expect(queueSale(store, newSale())).rejects.toThrow('busy');
      expect(await keyValueStore.getItem(RECORD)).toBe(whole);
      expect(await store.all()).toEqual(await queued());
      expect(notices).not.toHaveBeenCalled();

      // A numeric endpoint spoils one item of four, so three are kept. Cutting off the end breaks
      // the JSON of the whole record, so none are.
      const oneWriteDamaged = whole.replace('"endpoint":"pos-orders"', '"endpoint":7');
      const cutOff = whole.slice(0, -9);
      for (const [text, kept] of [
        [oneWriteDamaged, 3],
        [cutOff, 0],
      ] as const) {
        await keyValueStore.setItem(RECORD, text);
        const write = jest.spyOn(keyValueStore, 'setItem');
        expect(await new KeyValueSyncStore().all()).toHaveLength(kept);
        // The first write must be the copy of the damaged text, before the record itself is
        // replaced.
        expect(write.mock.calls[0]).toEqual([expect.stringMatching(/unreadable-\d+$/), text]);
        write.mockRestore();
      }
      expect(notices).toHaveBeenCalledTimes(2);
    });
  });
});
