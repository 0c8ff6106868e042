/*
 * Runs the queue that uploads offline sales against a demo server, and compares what that server
 * holds afterwards with what was sold. A test queues sample sales while the line is down, arranges
 * delays, lost answers or refusals through demo.switches, and brings the line up, which starts a
 * pass. It then waits for the pass and checks both sides: findProblems for the server, queued()
 * for the device. The demo, the store and the started queue are shared between tests, so
 * beforeEach resets them. The first test must run before the others, because it configures the API
 * client that they use.
 */
import { found } from '#demo/engine/refusal';
import { totalsOf } from '#demo/flows/pricing';
import {
  componentId,
  groupId,
  optionId,
  paymentMethodId,
  productId,
  variantId,
} from '#demo/seed/catalog';
import { memberId, SAMPLE_PASSWORD } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { type Demo, startDemo } from '#demo/startDemo';
import { apiClient, configureApiClient, setEnvConfig } from '@/core/api/apiClient';
import { writeBehindStorage } from '@/core/device/writeBehindStorage';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { keepBranchFor } from '@/core/session/changeBranch';
import { hydrateUserFromLogin, useCurrentUserStore } from '@/core/session/currentUserStore';
import { establishSession } from '@/core/session/signIn';
import { leaveBusiness } from '@/core/session/signOut';
import { tokenStore } from '@/core/session/tokenStore';
import type { BusinessSession } from '@/core/session/types';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { isServed } from '@/domain/orders/alreadyServed';
import type { PosOrder } from '@/domain/orders/types';
import { keyValueStore } from '@/platform/keyValueStore';
import type { NetworkState } from '@/platform/network/types';
import { secureStore } from '@/platform/secureStore';
import { findProblems } from '../../../../../scripts/crash/findProblems';
import { createRandom } from '../../../../../scripts/crash/random';
import {
  ALIWEN,
  BOLDO,
  BOLDO_BEACH,
  expectedPayments,
  queueSale,
  type SampleSale,
  sampleSale,
} from '../../../../../scripts/crash/sampleSales';
import { cancelGivenUp, giveUpQueued } from '../../checkout/given-up/giveUpSale';
import { useSentCarts } from '../../checkout/sale-record/sentCarts';
import { listOfflineSales, type OfflineSale } from '../decisions/offlineSales';
import {
  approveOfflineSales,
  changeOfflineSales,
  discardOfflineSale,
  restoreOfflineSale,
  retryAllOfflineSales,
  retryOfflineSales,
} from '../decisions/offlineSalesList';
import { paidWith, soldAs, takenOver } from '../decisions/waysOn';
import { soldAgain } from '../fitting/soldAgain';
import { getSyncStore } from '../storage/syncStore';
import {
  flushOffline,
  isOnline,
  noteServiceDown,
  startOfflineQueue,
  withoutSending,
} from './offlineQueue';

/**
 * Jest lifts the mock factory above the imports and lets it refer to outside variables only when
 * their names begin with "mock". The object is read when subscribe is called, not when the factory
 * runs, so it exists by then. Until somebody subscribes, report does nothing.
 */
const mockNetwork: { report: (state: NetworkState) => void } = { report: () => {} };
jest.mock('@/platform/network', () => ({
  network: {
    subscribe(listener: (state: NetworkState) => void) {
      // Keeps the latest subscriber alone, so setLine reaches whoever subscribed last.
      mockNetwork.report = listener;
    },
  },
}));

jest.mock('@/platform/appState', () => {
  // The listeners live inside the factory, because it may not reach ordinary variables outside.
  // returnToApp is added to the mock so that tests can call them as if the app had come to the
  // front.
  const listeners: ((isActive: boolean) => void)[] = [];
  return {
    appState: { subscribe: (listener: (isActive: boolean) => void) => listeners.push(listener) },
    returnToApp: () => {
      for (const listener of listeners) listener(true);
    },
  };
});
/**
 * requireMock returns the same module instance that the code under test imports, so returnToApp
 * calls the listeners that were registered there.
 */
const { returnToApp } = jest.requireMock<{ returnToApp: () => void }>('@/platform/appState');

/** Requests take their time, whatever the clock shows. */
const REAL: FakeableAPI[] = ['nextTick', 'queueMicrotask', 'setImmediate', 'clearImmediate'];

/**
 * One server for the whole run, started in beforeAll. Tests change demo.state directly to play
 * what the office does meanwhile, and demo.reset() undoes that before the next one.
 */
let demo: Demo;
/** Anew for each test, which would otherwise sell something else once there is another one before it. */
let random = createRandom(7);
/**
 * Goes on counting when random starts anew, so sales of different tests get different labels
 * although the same random numbers come again.
 */
let salesMade = 0;

/**
 * Draws samples until one is of the wanted kind and has a discount, and throws the others away. If
 * "sale 0" is a tab and "cash" is wanted, "sale 1" is tried next. Rejected draws use up numbers
 * too. A test that wants no discount sets it to null afterwards.
 */
function newSale(kind: SampleSale['kind'] = 'cash', place = BOLDO): SampleSale {
  const sale = sampleSale(`sale ${salesMade++}`, place, random);
  return sale.kind === kind && sale.input.discount ? sale : newSale(kind, place);
}

/**
 * Starts the writes of all sales together, which also lets a test store the same sale twice at the
 * same moment. Tests that must know which sale is older queue them one after another instead.
 */
const queue = (...sales: SampleSale[]) =>
  Promise.all(sales.map((sale) => queueSale(getSyncStore(), sale)));

const queued = async () => getSyncStore().all();

/**
 * A line that is up is reported with reachability unknown, which is how null reads here. The queue
 * has to send in that state, or hardly a test below would get anything to the server.
 */
const setLine = (isUp: boolean) =>
  mockNetwork.report({ isConnected: isUp, isInternetReachable: isUp ? null : false });

/**
 * Logs in with a plain fetch instead of apiClient, so it works before the client is configured. It
 * also gives a test the tokens of a second business while the first one stays signed in.
 */
async function sessionOf({ email }: typeof BOLDO): Promise<BusinessSession> {
  const answer = await fetch(`${demo.apiUrl}/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ email, password: SAMPLE_PASSWORD }),
  });
  return (await answer.json()) as BusinessSession;
}

/**
 * The user is set while the tokens are still being written. The write is returned, so that the
 * caller can wait until it has ended.
 */
function enter(session: BusinessSession) {
  const stored = tokenStore.persist(session.accessToken, session.refreshToken);
  hydrateUserFromLogin(session);
  return stored;
}

const chooseBranch = (branchId: string | null) =>
  useCurrentUserStore.getState().setActiveBranch(branchId);

/**
 * The branch is chosen before the session begins, because a pass that starts with the session
 * sends nothing without one. Spreading BOLDO with another email signs in a colleague at the same
 * branch.
 */
async function signIn(place = BOLDO) {
  chooseBranch(place.locationId);
  await enter(await sessionOf(place));
}

async function signOut() {
  await tokenStore.clear();
  useCurrentUserStore.getState().clearUser();
}

/** Resolves after the pass that is running. */
const passEnd = () => keyValueStore.exclusively('kova-sync-pass', async () => {});

/**
 * Asks again after a millisecond, on the timer of the moment: under fake timers it would wait for
 * somebody to advance them. It has no limit of its own, so a condition that stays false ends in
 * Jest's timeout.
 */
const waitUntil = async (isSo: () => boolean) => {
  while (!isSo()) await new Promise((resolve) => setTimeout(resolve, 1));
};

/**
 * What the server has noted under pos-orders, without logins and health checks. Requests that a
 * switch loses or refuses are in it as well, which lets tests count attempts and not just
 * successes.
 */
const sent = () => demo.switches.received.filter(({ path }) => path.startsWith('pos-orders'));

// The queue starts once, with no API configured and nobody signed in, which is the state that the
// first test examines. Its subscriptions then serve all the tests.
beforeAll(async () => {
  demo = await startDemo();
  setPermissionEnforcement(true);
  startOfflineQueue();
});

// Clears up even after a test that failed halfway. Otherwise faked time or a spy on the storage
// would leak into the next test, where waitUntil would hang.
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});
// Signing out first leaves the queue no business in whose name it could send while the server
// closes.
afterAll(async () => {
  await signOut();
  await demo.close();
});

it('waits until the API is set up and somebody is signed in', async () => {
  // Nothing has been reported about the network yet, and without a report the line counts as up.
  expect(isOnline()).toBe(true);
  setLine(true);
  await signIn();
  const sale = newSale();
  await queue(sale);
  await flushOffline();
  // The line is up and somebody is signed in, so the missing API setup is all that holds the sale
  // back. It stays in the store, and the flush further down sends it.
  expect(sent()).toEqual([]);

  // This setup outlives the test: the tests in the describe below rely on it and don't repeat it.
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
  configureApiClient({
    getAccessToken: tokenStore.getAccessToken,
    getRefreshToken: tokenStore.getRefreshToken,
    onRefreshed: tokenStore.persist,
    // The client doesn't wait for the sign-out. When a refresh is refused, this is how the user
    // disappears in the middle of a pass.
    onLogout: () => void signOut(),
  });
  await signIn();
  await flushOffline();
  expect(findProblems(demo.state, [sale])).toEqual([]);
});

describe('with the API set up', () => {
  beforeEach(async () => {
    // The line goes down before anybody signs in, so that sales can be queued in peace. A test
    // decides with setLine(true) when sending begins.
    setLine(false);
    random = createRandom(7);
    demo.reset();
    await signIn();
    // The device's store is not part of the demo server, so reset() leaves it alone, and some
    // tests end with a sale still queued. An update that returns null removes the sale. It comes
    // last, when no line is there to send what is left.
    for (const { id } of await queued()) await getSyncStore().change(id, () => null);
  });

  describe('a sale is on the device before anything is sent', () => {
    it('with all its steps in one write', async () => {
      const write = jest.spyOn(keyValueStore, 'setItem');
      // A split sale has several payments, so a store that wrote its steps one by one would show
      // here as more than one call.
      await queue(newSale('split'));
      expect(write).toHaveBeenCalledTimes(1);
      expect(JSON.parse(write.mock.calls[0]?.[1] ?? '')).toEqual((await queued())[0]);
    });

    it('or else not sold at all, so that the retry stores it', async () => {
      const sale = newSale();
      // Just the first write fails; the spy then calls the real method again, so the second
      // queue() of the same sale succeeds. The flush in between shows that the failed attempt left
      // nothing behind that could be sent.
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
      // The delay keeps the first pass busy while the late sale is stored. A pass reads its list
      // of sales once, at its start, so the late one needs another pass.
      demo.switches.add({ path: 'pos-orders', delayMs: 50 });
      setLine(true);
      const passes = [flushOffline(), flushOffline()];
      await queue(late);
      await Promise.all(passes);
      expect(findProblems(demo.state, [early, late])).toEqual([]);
      // One request for each sale: the two calls of flushOffline and the one that the line's
      // return sets off must not send an order twice.
      expect(sent().filter(({ path }) => path === 'pos-orders')).toHaveLength(2);
    });
  });

  describe('what people decide goes next', () => {
    /** Begins to send four sales. The last two are for one table, and the first of them pauses. */
    async function startPass() {
      // Four sales by place: 0 and 1 are independent, while 2 and 3 share a table. The result
      // tells which of them the server met first.
      const sales = [newSale(), newSale(), newSale(), newSale()];
      for (const { input } of sales.slice(2)) input.createDto.tableId = BOLDO.tables[0];
      for (const sale of sales) await queue(sale);
      const ids = sales.map(({ input }) => input.offlineId);
      // A minute lies within the longest pause of five minutes, so timeUntilDue believes it. An
      // ordinary pass therefore leaves out sale 2, and sale 3 has to wait behind it at their
      // table.
      const nextRetryAt = new Date(Date.now() + 60_000).toISOString();
      await getSyncStore().change(ids[2] ?? '', (sale) => ({ ...sale, nextRetryAt }));
      // Holds the last step of sale 0, and the wait below ends when that step has begun. Whatever
      // a test does next happens in the middle of a pass, with sale 1 not started.
      demo.switches.add({ path: 'pos-orders/*/payments/*/complete', delayMs: 50 });
      setLine(true);
      await waitUntil(() => sent().some(({ path }) => path.endsWith('/complete')));
      const isOf = (place: number, { body }: { body: unknown }) =>
        (body as { offlineId?: string }).offlineId === ids[place];
      return {
        sales,
        isOf,
        last: listOfflineSales(await queued()).filter(({ key }) => key === ids[3]),
        // Turns the requests that create orders into places in the list, in the order of their
        // arrival. A request of no known sale would show as -1.
        arrived: () =>
          sent()
            .filter(({ method, path }) => method === 'POST' && path === 'pos-orders')
            .map((call) => ids.findIndex((_, place) => isOf(place, call))),
      };
    }

    it.each([
      ['a change', (sales: OfflineSale[]) => changeOfflineSales(sales, (sale) => ({ ...sale }))],
      ['a retry', retryOfflineSales],
      ['an approval', (sales: OfflineSale[]) => approveOfflineSales(sales, new Map())],
    ])('after what its table must get first: %s', async (_what, decide) => {
      const { sales, last, arrived } = await startPass();
      // Asked for before the decision, yet it must not resolve when the running pass merely gives
      // way. The check after it expects all four orders.
      const whole = flushOffline();
      await decide(last);
      // Whoever closes the till meanwhile waits for all of them.
      await whole;
      // Sale 0 is finished first, since a pass makes way between sales. The decision names sale 3;
      // withThoseBefore adds 2, which stands before it at the table, and the pause of 2 doesn't
      // count when sales are asked for by name. Sale 1 follows in the pass for the rest.
      expect(arrived()).toEqual([0, 2, 3, 1]);
      expect(findProblems(demo.state, sales)).toEqual([]);
    });

    it('and nobody waits for the rest, which follows by itself', async () => {
      const { sales, isOf, last } = await startPass();
      // Sale 1 alone is held for half a second, long enough to see whether the retry returns
      // without it.
      demo.switches.add({ path: 'pos-orders', delayMs: 500, when: (call) => isOf(1, call) });
      await retryOfflineSales(last);
      // toMatchObject compares the length of an array too, so exactly one sale is left at this
      // moment.
      expect(await queued()).toMatchObject([{ id: sales[1]?.input.offlineId }]);
      // Polls without calling flushOffline, so the rest must go out on the queue's own account.
      while ((await queued()).length > 0) await new Promise((resolve) => setTimeout(resolve, 5));
      expect(findProblems(demo.state, sales)).toEqual([]);
    });
  });

  it('nobody who decides waits for a service that is silent', async () => {
    const sales = [newSale(), newSale(), newSale()];
    for (const sale of sales) await queue(sale);
    const [first, , decided] = sales.map(({ input }) => input.offlineId);
    const last = listOfflineSales(await queued()).filter(({ key }) => key === decided);
    // Health checks are lost along with the orders, so nothing tells the queue that the service
    // has come back. 99 is simply more than this test uses up.
    for (const path of ['pos-orders', 'health']) {
      demo.switches.add({ path, times: 99, delayMs: 50, lose: 'request' });
    }
    setLine(true);
    await waitUntil(() => sent().length > 0);
    await retryOfflineSales(last);
    const tries = sent().map(({ body }) => (body as { offlineId?: string } | null)?.offlineId);
    // Without the decision, insist would try three times before it calls the line dead. Here
    // makesWay says yes after the first silence, so one attempt remains. The decided sale isn't
    // tried at all, as the service is already known to be silent.
    expect(tries.filter((id) => id === first)).toHaveLength(1);
    expect(tries).not.toContain(decided);
    demo.switches.clear();
    await flushOffline();
    expect(findProblems(demo.state, sales)).toEqual([]);
  });

  describe('whoever signs out', () => {
    it('leaves no order without its payment, and the rest to the next one', async () => {
      const [first, next] = [newSale(), newSale()];
      await queue(first);
      await queue(next);
      demo.switches.add({ path: 'pos-orders/*/payments', delayMs: 50 });
      setLine(true);
      // The order of the first sale exists by now and its payment is on the way: the moment at
      // which stopping would leave an order that looks unpaid.
      await waitUntil(() => sent().some(({ path }) => path.endsWith('/payments')));
      await leaveBusiness();
      expect(findProblems(demo.state, [first])).toEqual([]);
      // The missing orderId shows that the second sale was not even begun. It stays on the device,
      // whole, for whoever signs in next.
      expect(await queued()).toMatchObject([{ id: next.input.offlineId, orderId: undefined }]);
    });

    it.each([
      ['line', () => setLine(false)],
      [
        'service',
        () => {
          // The queue is told that the service is down, and the health check agrees, so asking
          // again doesn't change its mind.
          noteServiceDown();
          demo.switches.add({ path: 'health', answer: { status: 503 } });
        },
      ],
    ])('waits for no %s that is gone', async (_what, lose) => {
      const sale = newSale();
      await queue(sale);
      // A placeholder for the type checker. The Promise constructor runs its callback at once, so
      // answer is the real resolver long before anybody calls it.
      let answer = () => {};
      const until = new Promise<void>((done) => {
        answer = done;
      });
      demo.switches.add({ path: 'pos-orders', until });
      setLine(true);
      await waitUntil(() => sent().length > 0);
      lose();
      await leaveBusiness();
      // Leaving has ended while the pass still hangs on its unanswered request, so the sign-out
      // did not wait for it.
      expect(await keyValueStore.isRunning('kova-sync-pass')).toBe(true);
      answer();
      await passEnd();
      // The late answer finds nobody signed in. The pass stops there, and the sale keeps its place
      // in the store instead of being dropped half sent.
      expect(await queued()).toMatchObject([{ id: sale.input.offlineId }]);
    });

    it('may charge once more while the sale ends', async () => {
      await queue(newSale());
      demo.switches.add({ path: 'pos-orders/*/payments', delayMs: 50 });
      setLine(true);
      await waitUntil(() => sent().some(({ path }) => path.endsWith('/payments')));
      const leaving = leaveBusiness();
      await new Promise((done) => setTimeout(done, 10));
      // A charge that begins 10 ms after the sign-out and lasts 300 ms, far longer than the 50 ms
      // that the queue needs. Leaving has to wait for it as well.
      const charging = keepBranchFor(new Promise((done) => setTimeout(done, 300)));
      // Reads the token as soon as the charge ends. After leaving has ended it would be gone in
      // any case, and the check would say nothing.
      const tokenAtTheEnd = charging.then(tokenStore.getAccessToken);
      await leaving;
      expect(await tokenAtTheEnd).not.toBeNull();
    });

    it('waits half a minute at most', async () => {
      setLine(true);
      let end = () => {};
      // Occupies the queue with work that ends when the test calls end(), so leaving can stop
      // waiting only by its own time limit.
      const sending = withoutSending(
        () =>
          new Promise<void>((done) => {
            end = done;
          }),
      );
      // Timers are faked, but microtasks and immediates stay real. Otherwise storage and requests
      // would stand still together with the clock.
      jest.useFakeTimers({ doNotFake: REAL });
      const leaving = leaveBusiness();
      // The limit is caught from both sides: after 29 seconds the token is still there, and after
      // 31 it is gone.
      await jest.advanceTimersByTimeAsync(29_000);
      expect(tokenStore.getAccessToken()).not.toBeNull();
      await jest.advanceTimersByTimeAsync(2000);
      await leaving;
      expect(tokenStore.getAccessToken()).toBeNull();
      // Somebody else is there by then.
      jest.useRealTimers();
      await signIn();
      // The work that leaving gave up on ends now, in the middle of somebody else's session, and
      // must not sign that person out.
      end();
      await sending;
      await passEnd();
      expect(tokenStore.getAccessToken()).not.toBeNull();
    });
  });

  describe('a repeat is harmless', () => {
    it.each([
      ['order', 'pos-orders'],
      ['discount', 'pos-orders/*/adjustments'],
      ['payment', 'pos-orders/*/payments'],
      ['completion', 'pos-orders/*/payments/*/complete'],
    ])('after the answer to the %s was lost', async (_, path) => {
      // Four ways in which a service may treat a repeat, such as a conflict with or without the
      // record's name. The queue has to cope with each, so the whole sequence runs once per
      // service.
      const services = [
        { conflictsNameTheRecord: true },
        { conflictsNameTheRecord: false },
        { judgesRepeatedOrders: true },
        { refusesRepeatedDiscounts: true },
      ];
      for (const service of services) {
        // beforeEach runs once per test and not once per round, so the loop resets the server and
        // signs in again by itself.
        demo.reset();
        await signIn();
        Object.assign(demo.settings, service);
        const sales = [newSale('tab'), newSale(), newSale('split')];
        for (const { input } of sales) input.createDto.tableId = BOLDO.tables[0];
        await queue(...sales);
        // The server has done the work and only its answer is lost, so the repeat meets a record
        // that exists. Two losses stay below the limit of three: if both hit the same request, its
        // third attempt still gets an answer within the same pass.
        demo.switches.add({ method: 'POST', path, times: 2, lose: 'answer' });
        setLine(true);
        await flushOffline();
        expect(findProblems(demo.state, sales)).toEqual([]);
        expect(await queued()).toEqual([]);
        // Down again, so that the next round can queue its sales before any of them is sent.
        setLine(false);
      }
    });

    it.each([
      ['for the order of a table that others join', BOLDO.tables[0]],
      ['for one to take away, by somebody who may not read the list', undefined],
    ])('also %s', async (_, tableId) => {
      // A conflict then doesn't say which order it means, and the queue has to find that out in
      // another way. Without a table, the list of orders is refused as well.
      demo.settings.conflictsNameTheRecord = false;
      if (!tableId) {
        const isRefused = { times: 99, answer: { status: 403 } };
        demo.switches.add({ method: 'GET', path: 'pos-orders', ...isRefused });
      }
      const orders = [newSale('tab'), newSale('tab')];
      for (const { input } of orders) {
        input.createDto.tableId = tableId;
        input.discount = null;
      }
      for (const order of orders) await queue(order);
      // What was served long ago has no ticket, nor any other step.
      for (const { id } of await queued()) {
        // Without ticket, discount and payment, creating the order is the only step, so no later
        // request could reveal that its answer was lost.
        await getSyncStore().change(id, ({ kitchenTicket, ...sale }) => sale);
      }
      demo.switches.add({ method: 'POST', path: 'pos-orders', lose: 'answer' });
      setLine(true);
      await flushOffline();
      expect(findProblems(demo.state, orders)).toEqual([]);
      expect(await queued()).toEqual([]);
    });

    it('when the order had been created before the network went away', async () => {
      const sale = newSale();
      const { createDto } = sale.input;
      // Made by the test itself, although the queue believes the line is down: setLine tells the
      // queue and doesn't stop apiClient.
      const { id: orderId } = await apiClient
        .post('pos-orders', { json: createDto })
        .json<PosOrder>();
      const known = { ...sale, input: { ...sale.input, orderId } } as SampleSale;
      await queue(known);
      setLine(true);
      await flushOffline();
      expect(findProblems(demo.state, [sale])).toEqual([]);
      // That one request is the test's own. A sale with an orderId skips the creation and goes on
      // with its payment.
      expect(sent().filter(({ path }) => path === 'pos-orders')).toHaveLength(1);
    });

    it('when a checkout runs again, before or after the first was sent', async () => {
      const sale = newSale();
      // The same sale twice at once, and once more after that, must leave the one record that the
      // first write made.
      await queue(sale, sale);
      const once = await queued();
      await queue(sale);
      expect(await queued()).toEqual(once);
      setLine(true);
      await flushOffline();
      // By now the sale has left the store, so it is not the stored copy that prevents a second
      // order.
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
      // With nobody signed in there is no business to send for, and openSales returns nothing. The
      // sale isn't touched either, so it goes out when its own business returns.
      expect(sent()).toEqual([]);

      await signIn(ALIWEN);
      await queue(coffee);
      await flushOffline();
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
      // Kept before the spy replaces it; the slow version would otherwise call itself. The 30 ms
      // stretch the change of session, so the pass has a chance to run into its middle.
      const write = secureStore.setItem;
      jest.spyOn(secureStore, 'setItem').mockImplementation(async (key, text) => {
        await new Promise((resolve) => setTimeout(resolve, 30));
        await write(key, text);
      });
      let entering = Promise.resolve();
      // Uses the condition of a switch as a hook: the session changes just when a payment arrives.
      // Returning false means that the switch doesn't apply, so the server handles the request as
      // usual.
      const switchBusiness = () => {
        entering = establishSession(other);
        return false;
      };
      demo.switches.add({ path: 'pos-orders/*/payments', when: switchBusiness });
      setLine(true);
      await flushOffline();
      const names = sent().map(({ headers }) => headers.authorization);
      // Compares the tokens of the requests themselves, since a sale of one business sent with the
      // other's token would end up in the wrong books.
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
      // The request is refused, and so is the refresh that should have rescued it. The client then
      // logs out while the pass is still running.
      demo.switches.add({ path: 'pos-orders', times: 2, answer: { status: 401 } });
      demo.switches.add({ path: 'auth/refresh', answer: { status: 401 } });
      setLine(true);
      await flushOffline();
      expect(useCurrentUserStore.getState().user).toBeNull();
      // Nothing about the sales has changed, not even postponedAt: the pass sees that its session
      // is over and stops before it records a refusal.
      expect(await queued()).toEqual(before);
    });
  });

  describe('it goes out without help', () => {
    // Only what changes something on the server; searches for an order are left out.
    const steps = () => sent().filter(({ method }) => method === 'POST');

    it('once a branch is chosen, and in the name of the one that sold', async () => {
      const sale = newSale();
      await queue(sale);
      chooseBranch(null);
      setLine(true);
      await passEnd();
      expect(sent()).toEqual([]);

      chooseBranch(BOLDO_BEACH.locationId);
      await passEnd();
      expect(findProblems(demo.state, [sale])).toEqual([]);
      // The branch chosen now is the beach, but the requests carry the one that is stored with the
      // sale. The set shows that no step slipped out under the other name.
      const branches = steps().map(({ headers }) => headers['x-branch-id']);
      expect(new Set(branches)).toEqual(new Set([BOLDO.locationId]));
    });

    it('when the app returns to the front', async () => {
      const sale = newSale();
      // An outage, after which the queue would try again on its timer. Returning to the app brings
      // the next attempt at once.
      demo.switches.add({ path: 'pos-orders', answer: { status: 502 } });
      setLine(true);
      await queue(sale);
      await passEnd();
      returnToApp();
      await passEnd();
      expect(findProblems(demo.state, [sale])).toEqual([]);
    });

    it('after an outage of ten minutes, on one timer that ends with the last sale', async () => {
      jest.useFakeTimers({ now: Date.now(), doNotFake: REAL });
      const sales = Array.from({ length: 30 }, () => newSale());
      await queue(...sales);
      const end = Date.now() + 600_000;
      // Any path answers 503 until ten minutes have passed on the faked clock, health checks
      // included.
      demo.switches.add({
        path: '**',
        times: Number.POSITIVE_INFINITY,
        answer: { status: 503 },
        when: () => Date.now() < end,
      });
      /** Only the queue's own timer is left then. */
      const settle = async () => {
        await passEnd();
        await writeBehindStorage.writeNow();
      };
      setLine(true);
      await settle();
      // Jumps from timer to timer instead of waiting. More than one timer would mean that passes
      // pile up, and a timer left after the last sale would keep the loop going.
      while (jest.getTimerCount() > 0) {
        expect(jest.getTimerCount()).toBe(1);
        await jest.advanceTimersToNextTimerAsync();
        await settle();
      }
      expect(findProblems(demo.state, sales)).toEqual([]);
      // The last sale is through within 61 seconds after the outage, so the pauses between
      // attempts must not grow much beyond a minute, however long it lasted.
      expect(Date.now()).toBeLessThan(end + 61_000);
    });

    it('on the till that is open by then, or once one opens', async () => {
      const { tills } = demo.state;
      const closed = tills.get(SAMPLE_TILL);
      if (!closed) throw new Error('The sample till is missing');
      tills.set(closed.id, { ...closed, status: 'CLOSED' });
      const sales = [newSale(), newSale()];
      // Marked as cash, so that the sales count towards a drawer; the sum below is what the next
      // till has to hear of.
      for (const { input } of sales) Object.assign(input, { isCash: true });
      await queue(...sales);
      setLine(true);
      await passEnd();
      const waiting = await queued();
      const cash = waiting.reduce((sum, { drawer }) => sum + (drawer?.cash ?? 0), 0);
      // Waiting for a till says nothing about the sale, so retries stays at 0 and the sale doesn't
      // come closer to being given up.
      expect(waiting).toMatchObject([
        { retries: 0, error: 'No hay caja abierta: sube cuando se abra una' },
        { retries: 0, error: 'No hay caja abierta: sube cuando se abra una' },
      ]);

      const toasts: AddToastOptions[] = [];
      // push returns the new length, which serves as the id of the toast. The array is emptied in
      // place later because the adapter holds on to it.
      setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
      const till = { ...closed, id: 'next till' };
      tills.set(till.id, till);
      const payments = { method: 'POST', path: 'pos-orders/*/payments' };
      // Refuses one payment, so that one of the two sales stays behind and shows how the drawer it
      // belongs to has changed.
      demo.switches.add({ ...payments, answer: { status: 400 } });
      useSessionStore.getState().setActiveSession({ ...till, expectedCash: null });
      await passEnd();
      // People have put its cash into that drawer by now.
      expect(await queued()).toMatchObject([{ drawer: { tillId: till.id } }]);
      await retryAllOfflineSales();
      expect(findProblems(demo.state, sales)).toEqual([]);
      expect([...demo.state.orders.values()].at(-1)?.sessionId).toBe(till.id);
      // Whoever closes this one would look for it in vain, and nobody else would.
      const told = `${formatCLP(cash)} en efectivo son de la caja anterior`;
      expect(toasts.at(-1)?.title).toBe(told);
      toasts.length = 0;
      // The notice belongs to the till that took the money over. Another till hears nothing, and
      // the right one is told again when it becomes active once more.
      useSessionStore.getState().setActiveSession({ ...till, id: 'of others', expectedCash: null });
      expect(toasts).toEqual([]);
      useSessionStore.getState().setActiveSession({ ...till, expectedCash: null });
      expect(toasts).toMatchObject([{ title: told }]);
    });

    it('on a till of their own, where the shared one is no longer theirs', async () => {
      const { tills, branches } = demo.state;
      const shared = found(tills.get(SAMPLE_TILL), 'the till');
      const sale = newSale();
      await queue(sale);
      // From here on tills are personal. The shared one goes to a colleague, and the cashier gets
      // another, so the sale must follow the person and not the till it was made on.
      found(branches.get(shared.locationId), 'the branch').settings.allowMultipleOpenSessions =
        true;
      tills.set(shared.id, { ...shared, userId: 'a colleague' });
      tills.set('own till', { ...shared, id: 'own till', userId: memberId(BOLDO.email) });
      setLine(true);
      await passEnd();
      expect(findProblems(demo.state, [sale])).toEqual([]);
      expect([...demo.state.orders.values()].at(-1)?.sessionId).toBe('own till');
    });

    it('with money of any kind, on a till of whoever took it, or of whoever takes it over', async () => {
      const { tills, branches } = demo.state;
      const own = found(tills.get(SAMPLE_TILL), 'the till');
      found(branches.get(own.locationId), 'the branch').settings.allowMultipleOpenSessions = true;
      const [cash, card, tab] = [newSale('split'), newSale('cash'), newSale('tab')];
      if (cash.kind === 'split') {
        const { payments } = cash.input;
        // The first part becomes cash and the others don't, so the sale has money of both kinds
        // and still has to stay together.
        cash.input.payments = payments.map((part, place) => ({ ...part, isCash: place === 0 }));
      }
      await queue(cash, card, tab);
      tills.set(own.id, { ...own, status: 'CLOSED' });
      const colleague = { ...BOLDO, email: 'encargada@boldo.test' };
      await signIn(colleague);
      setLine(true);
      await passEnd();
      const waiting = {
        retries: 0,
        obstacle: 'other till',
        error: expect.stringMatching(/^Es de la caja de .+: sube cuando/),
      };
      // The two paid sales wait for the cashier who took their money. The tab has none, so any
      // open till will do, and it reports just that none is open.
      expect(await queued()).toMatchObject([
        waiting,
        waiting,
        { error: expect.stringMatching(/^No hay caja abierta/) },
      ]);

      tills.set('theirs', { ...own, id: 'theirs', userId: memberId(colleague.email) });
      await flushOffline();
      expect(findProblems(demo.state, [tab])).toEqual([]);
      expect(await queued()).toMatchObject([waiting, waiting]);

      const [taken] = listOfflineSales(await queued()).filter(
        ({ key }) => key === card.input.offlineId,
      );
      const taker = { id: memberId(colleague.email), name: 'Daniela' };
      // Taking a sale over moves the responsibility for its money, so it can now go on the till of
      // the colleague.
      if (taken) await changeOfflineSales([taken], takenOver(taker, 'theirs'));
      expect(findProblems(demo.state, [tab, card])).toEqual([]);

      tills.set('next', { ...own, id: 'next', userId: memberId(BOLDO.email) });
      await signIn();
      await flushOffline();
      expect(findProblems(demo.state, [tab, card, cash])).toEqual([]);
      const payments = [...demo.state.orders.values()].flatMap((order) => order.payments);
      // One payment of the card sale on the colleague's till, then both parts of the split sale on
      // the cashier's new one. The tab has no payment and doesn't appear.
      expect(payments.slice(-3).map(({ sessionId }) => sessionId)).toEqual([
        'theirs',
        'next',
        'next',
      ]);
    });

    it('whole or not at all: its order waits for whoever may take its money', async () => {
      const sale = newSale();
      await queue(sale);
      await signIn({ ...BOLDO, email: 'garzon@boldo.test' });
      setLine(true);
      await passEnd();
      // Not even the order is created: refuseOthersMoney asks before sendSale starts, so no unpaid
      // order stands in the branch meanwhile.
      expect(steps()).toEqual([]);
      expect(await queued()).toMatchObject([
        { error: 'En esta sucursal cobra quien maneja la caja: sube cuando entre en este equipo' },
      ]);
      await signIn({ ...BOLDO, email: 'caja@boldo.test' });
      await passEnd();
      expect(findProblems(demo.state, [sale])).toEqual([]);
    });

    it('nor without its discount, which waits for a manager where it is a large one', async () => {
      const { settings } = found(demo.state.branches.get(BOLDO.locationId), 'the branch');
      // With the percentage set to null, the amount alone decides, and 4900 is the largest
      // discount that needs no manager.
      Object.assign(settings, {
        posApprovalCodesEnabled: true,
        requireManagerForLargeDiscount: true,
        largeDiscountAmountThreshold: 4900,
        largeDiscountPercentThreshold: null,
      });
      const cashier = { ...BOLDO, email: 'caja@boldo.test' };
      await signIn(cashier);
      const sell = (mode: 'PERCENT' | 'FIXED', value: number, amount: number) => {
        const sale = newSale();
        const items = [
          { productId: productId('Pastel de choclo'), quantity: 1, unitPrice: '9900.00' },
        ];
        Object.assign(sale.input.createDto, { items, waiterId: memberId(cashier.email) });
        const discount = { mode, value, reason: 'Cortesía' };
        Object.assign(sale.input, { discount, amount, surcharge: 0 });
        return sale;
      };
      // Around the limit for a dish of 9900: 49% is 4851 and exactly 4900 still passes, while 50%
      // is 4950 and has to wait. The last argument is what remains to be paid, as in 9900 - 4851 =
      // 5049.
      const small = [sell('PERCENT', 49, 5049), sell('FIXED', 4900, 5000)];
      const large = [sell('PERCENT', 50, 4950), sell('FIXED', 5000, 4900), sell('PERCENT', 100, 0)];
      await queue(...small, ...large);
      setLine(true);
      await passEnd();
      expect(findProblems(demo.state, small)).toEqual([]);
      const waiting = listOfflineSales(await queued());
      expect(waiting.map(({ obstacle }) => obstacle)).toEqual(large.map(() => 'discount'));
      expect(waiting.map(({ toApprove }) => toApprove).sort()).toEqual([
        'Descuento de $4.950 (50%)',
        'Descuento de $5.000 (51%)',
        'Descuento de $9.900 (100%)',
      ]);

      const approval = {
        json: { action: 'POS_APPLY_LARGE_DISCOUNT', pin: '2468', context: {} },
        headers: { 'X-Branch-Id': BOLDO.locationId },
      };
      // A token of its own for each sale, because an approval counts once and is dropped after
      // use.
      const tokens = new Map<string, string>();
      for (const { key } of waiting) {
        const answer = apiClient.post('pos/approve-action', approval);
        tokens.set(key, (await answer.json<{ approvalToken: string }>()).approvalToken);
      }
      await approveOfflineSales(waiting, tokens);
      expect(await queued()).toEqual([]);
      expect(findProblems(demo.state, [...small, ...large])).toEqual([]);
    });

    it('with a tender that the branch took then, and meanwhile everybody reads that it is paid', async () => {
      jest.useFakeTimers({ now: Date.now(), doNotFake: REAL });
      const sale = newSale();
      const order = await apiClient
        .post('pos-orders', { json: sale.input.createDto })
        .json<PosOrder>();
      Object.assign(sale.input, { orderId: order.id });
      await queue(sale);
      const debit = found(demo.state.paymentMethods.get(paymentMethodId('Débito')), 'the tender');
      // Switched off after the sale was queued, so the order exists, its payment is refused, and
      // tellOthers writes on the order that the guest has paid.
      debit.isActive = false;
      setLine(true);
      await passEnd();
      const placed = found(demo.state.orders.get(order.id), 'the order');
      expect(placed.orderName).toMatch(/^Ya pagó \$/);
      // By a colleague, who calls the guest.
      placed.orderName += ' · Sofía';

      const waiting = await queued();
      expect(waiting).toMatchObject([{ obstacle: 'tender' }]);
      // Once it is discarded, its order is to be charged, though nobody could tell the service before the next day.
      demo.switches.add({ path: 'pos-orders/*/order-name', times: 2, answer: { status: 500 } });
      const [shown] = listOfflineSales(waiting);
      const discarded = shown && (await discardOfflineSale(shown));
      if (discarded) await giveUpQueued(discarded);
      expect(placed.orderName).toMatch(/^Ya pagó \$/);
      await signOut();
      // Reads the record of sent carts from storage again, as after a restart. The clean-up that
      // failed twice has to survive that.
      await useSentCarts.persist.rehydrate();
      await signIn();
      await cancelGivenUp();
      // The mark is gone, but what the colleague added to it in the meantime remains.
      expect(placed.orderName).toBe('Sofía');
      if (discarded) await restoreOfflineSale(discarded);
      await retryAllOfflineSales();
      expect(placed.orderName).toMatch(/^Ya pagó \$/);

      const credit = paymentMethodId('Crédito');
      await changeOfflineSales(
        listOfflineSales(await queued()),
        paidWith(credit, 'Crédito', [credit]),
      );
      expect(findProblems(demo.state, [sale])).toEqual([]);
      expect(placed.orderName).toBe('Sofía');
    });

    it('once in another order, from however many windows that is asked for', async () => {
      const sale = newSale();
      const { id } = await apiClient
        .post('pos-orders', { json: sale.input.createDto })
        .json<PosOrder>();
      Object.assign(sale.input, { orderId: id });
      await queue(sale);
      found(demo.state.orders.get(id), 'the order').status = 'CANCELLED';
      setLine(true);
      await passEnd();
      const shown = listOfflineSales(await queued());
      expect(shown).toMatchObject([{ obstacle: 'closed order' }]);

      demo.switches.add({ path: 'pos-orders/*/payments/*/complete', delayMs: 50 });
      // The service doesn't say which order it has made.
      const unnamed = { status: 201, body: {} };
      demo.switches.add({ method: 'POST', path: 'pos-orders', lose: 'answer', answer: unnamed });
      // Both changes start from the same list, as two windows would that haven't heard of each
      // other. The delayed completion makes the second arrive while the first is still being sent.
      const first = changeOfflineSales(shown, soldAgain);
      await waitUntil(() => steps().some(({ path }) => path.endsWith('/complete')));
      await Promise.all([first, changeOfflineSales(shown, soldAgain)]);
      // It costs what was paid: the discount is a part of that by now. Nobody cooks it again.
      const orders = [...demo.state.orders.values()].filter((one) => one.id !== id);
      const total = expectedPayments(sale)[0]?.toFixed(2);
      // One new order with one payment, although its creation lost its answer, the answer named no
      // order, and the change was asked for twice.
      expect(orders.map((one) => ({ ...one, ...totalsOf(one) }))).toMatchObject([
        { status: 'COMPLETED', total, payments: [{}], notes: null },
      ]);
      const dishes = orders.flatMap(({ items }) => items);
      expect(dishes.every(isServed)).toBe(true);
      expect(await queued()).toEqual([]);
    });

    it.each([
      ['by itself', () => jest.advanceTimersByTimeAsync(5 * 60_000)],
      ['at once when somebody asks for it', retryAllOfflineSales],
    ])('once what it sold is on the menu again, %s', async (_case, goOn) => {
      jest.useFakeTimers({ now: Date.now(), doNotFake: REAL });
      const { menus } = demo.state;
      // A copy of the entries, because the loop below replaces them in the map and they have to be
      // put back later.
      const inForce = [...menus];
      const products = [{ id: 'other', productId: 'another dish' }];
      for (const [id, menu] of inForce) menus.set(id, { ...menu, products });
      const sale = newSale();
      await queue(sale);
      setLine(true);
      await passEnd();
      expect(await queued()).toMatchObject([
        { retries: 0, error: expect.stringContaining('fuera de la carta') },
      ]);

      for (const [id, menu] of inForce) menus.set(id, menu);
      await goOn();
      await passEnd();
      expect(findProblems(demo.state, [sale])).toEqual([]);
    });

    it('as another product, where its own was deleted and nobody can bring that back', async () => {
      const sale = newSale();
      const items = [{ productId: productId('Espresso'), quantity: 1, unitPrice: '1990.00' }];
      Object.assign(sale.input.createDto, { items });
      const shown = { lines: [{ name: 'Espresso' }] };
      Object.assign(sale.input, { shown, discount: null, amount: 1990, surcharge: 0 });
      await queue(sale);
      const deletedAt = new Date().toISOString();
      Object.assign(found(demo.state.products.get(productId('Espresso')), ''), { deletedAt });
      setLine(true);
      await passEnd();
      const waiting = await queued();
      expect(waiting).toMatchObject([
        { obstacle: 'dish', error: 'Espresso: eliminaron el producto' },
      ]);
      const other = { id: productId('Cortado'), name: 'Cortado' };
      // Replaces the line at place 0. The payment remains 1990, since the money was taken for the
      // dish that was sold.
      await changeOfflineSales(listOfflineSales(waiting), soldAs(0, other));
      expect(await queued()).toEqual([]);
      expect([...demo.state.orders.values()].at(-1)).toMatchObject({
        status: 'COMPLETED',
        payments: [{ amount: '1990.00' }],
      });
    });

    it('with what the office has left of it, and a note of what was sold', async () => {
      // The stand-in tells of every price that has changed.
      jest.spyOn(console, 'error').mockImplementation();
      const options = (group: string, ...names: string[]) =>
        names.map((name) => ({ modifierOptionId: optionId(group, name) }));
      const part = (name: string, variant?: string) => ({
        bundleItemId: componentId('Colación', name),
        ...(variant && { selectedVariantId: variantId(name, variant) }),
      });
      const named = (...names: string[]) => names.map((name) => ({ optionNameSnapshot: name }));
      /** As it was sold, as people read that, and as it is booked. */
      type Dish = [name: string, sold: object, shown: object, booked: object];
      // A row gives the dish as sold, how people read it, and the line that the server should
      // hold. The changes that lead from one to the other are made further down, after the orders
      // were queued.
      const lunch: Dish[] = [
        ['Porotos con riendas', {}, {}, { notes: null }],
        ['Queso de campo', { measureQuantity: 0.337 }, {}, { measureQuantity: '0.337' }],
        [
          'Pizza de la casa',
          { variantId: variantId('Pizza de la casa', 'Familiar') },
          {},
          { variantNameSnapshot: 'Familiar', notes: null },
        ],
        [
          'Jugo natural',
          { variantId: variantId('Jugo natural', 'Chirimoya'), notes: 'Sin azúcar' },
          { name: 'Jugo natural (Chirimoya)' },
          {
            variantNameSnapshot: 'Piña',
            notes: 'Sin azúcar · Se vendió con: Jugo natural (Chirimoya)',
          },
        ],
        [
          'Lomo a lo pobre',
          {
            options: [
              ...options('Punto de la carne', 'Bien cocida'),
              ...options('Agregados', 'Palta', 'Queso', 'Tocino'),
            ],
          },
          { options: ['Bien cocida', 'Palta', 'Queso', 'Tocino'] },
          {
            options: named('Palta', 'Queso', 'Tres cuartos'),
            notes: 'Se vendió con: Bien cocida, Tocino',
          },
        ],
        [
          'Mechada luco',
          { options: options('Agregados', 'Huevo frito') },
          { options: ['Huevo frito'] },
          { options: named('Huevo frito', 'Queso') },
        ],
        ['Barros Luco', {}, {}, { options: [], notes: null }],
        [
          'Merluza frita',
          { options: options('Acompañamiento', 'Puré') },
          { options: ['Puré'] },
          { options: named('Arroz'), notes: 'Se vendió con: Puré' },
        ],
        [
          'Colación',
          { bundleComponentSelections: [part('Charquicán'), part('Bebida en lata', 'Naranja')] },
          { parts: 'Charquicán, Bebida en lata (Naranja)' },
          {
            components: [
              { productNameSnapshot: 'Ensalada chilena' },
              { productNameSnapshot: 'Pollo arvejado' },
              { productNameSnapshot: 'Bebida en lata', variantNameSnapshot: 'Cola' },
            ],
            notes: 'Se vendió con: Charquicán, Bebida en lata (Naranja)',
          },
        ],
        [
          'Colación',
          {
            bundleComponentSelections: [
              part('Pollo arvejado'),
              part('Agua mineral', 'Con gas'),
              part('Bebida en lata', 'Cola'),
            ],
          },
          {},
          {
            components: [
              { productNameSnapshot: 'Ensalada chilena' },
              { productNameSnapshot: 'Pollo arvejado' },
              { productNameSnapshot: 'Agua mineral', variantNameSnapshot: 'Con gas' },
            ],
          },
        ],
      ];
      // The guest paid 9900 for each. At 19800 per unit of weight, that makes 9900 / 19800 = 0.5
      // for the first dish. For the drink, whose variant is gone, 0.5 of Cola cero at 19800 gives
      // 9900, while Cola at 9900 would give 4950, so Cola cero is booked.
      const dinner: Dish[] = [
        ['Pastel de choclo', {}, {}, { measureQuantity: '0.5', lineTotal: '9900.00' }],
        ['Cazuela de vacuno', {}, {}, { lineTotal: '9900.00' }],
        [
          'Bebida en lata',
          { variantId: variantId('Bebida en lata', 'Limón'), measureQuantity: 0.5 },
          {},
          { variantNameSnapshot: 'Cola cero', lineTotal: '9900.00' },
        ],
      ];
      // Prices are those at the time of the sale. The juice has one of its own, so that exactly
      // one remaining variant can be given the same price later.
      const order = (dishes: Dish[], more: object) => {
        const sale = newSale('tab');
        const { createDto } = sale.input;
        createDto.items = dishes.map(([name, sold]) => ({
          productId: productId(name),
          quantity: 1,
          unitPrice: name === 'Jugo natural' ? '3900.00' : '9900.00',
          ...sold,
        }));
        sale.input.shown = {
          lines: dishes.map(([name, , shown]) => ({ name, ...shown })),
          table: '1',
        };
        Object.assign(createDto, { diningMode: 'DINE_IN', tableId: BOLDO.tables[0] }, more);
        return sale;
      };
      const [, otherTable = ''] = BOLDO.tables;
      const seller = memberId('garzon@boldo.test');
      await queue(order(lunch, {}));
      await queue(order(dinner, { tableId: otherTable, waiterId: seller }));

      // Takes the maps out of the server's state without copying their contents, so the changes
      // below are what the office would have done while the line was down.
      const { variants, modifierOptions, modifierAssignments, ...state } = demo.state;
      const variant = (...names: [string, string?]) => found(variants.get(variantId(...names)), '');
      const choice = (...names: [string, string]) =>
        found(modifierOptions.get(optionId(...names)), '');
      // Another size now costs what the guest paid for the large one. The large one still exists,
      // so an equal price must not move the sale to the other size.
      variant('Pizza de la casa', 'Mediana').price = '9900.00';
      variants.delete(variantId('Jugo natural', 'Chirimoya'));
      variant('Jugo natural', 'Piña').price = '3900.00';
      modifierOptions.delete(optionId('Punto de la carne', 'Bien cocida'));
      choice('Punto de la carne', 'Tres cuartos').isDefault = true;
      for (const offer of modifierAssignments.values()) {
        if (offer.modifierGroupId !== groupId('Agregados')) continue;
        // Exactly two extras from now on. The dish sold with three keeps the first two and gets a
        // note of the third; the one sold with a single extra is filled up to two.
        Object.assign(offer, { minSelect: 2, maxSelect: 2 });
      }
      modifierOptions.delete(optionId('Acompañamiento', 'Puré'));
      // Makes one possible substitute more expensive, so the side that is booked instead of the
      // deleted one is Arroz, which doesn't raise the price.
      choice('Acompañamiento', 'Papas fritas').priceDelta = '500.00';
      const now = new Date().toISOString();
      found(state.products.get(productId('Charquicán')), '').deletedAt = now;
      state.branchPrices.set('off', {
        id: 'off',
        tenantId: BOLDO.tenantId,
        variantId: variantId('Bebida en lata', 'Naranja'),
        locationId: BOLDO.locationId,
        price: null,
        isAvailable: false,
      });
      Object.assign(variant('Pastel de choclo'), { sellBy: 'WEIGHT', price: '19800.00' });
      variant('Cazuela de vacuno').sellBy = 'OPEN';
      variants.delete(variantId('Bebida en lata', 'Limón'));
      Object.assign(variant('Bebida en lata', 'Cola'), { sellBy: 'WEIGHT', price: '9900.00' });
      Object.assign(variant('Bebida en lata', 'Cola cero'), {
        sellBy: 'WEIGHT',
        price: '19800.00',
      });
      // A table that is gone can't be booked, so the order carries its number as a name, "Mesa 1".
      // The waiter is gone as well, and whoever is signed in takes that place.
      found(state.tables.get(otherTable), '').deletedAt = now;
      state.members.delete(seller);
      setLine(true);
      await flushOffline();

      expect(await queued()).toEqual([]);
      const booked = (dishes: Dish[]) => dishes.map(([, , , line]) => line);
      expect([...state.orders.values()].slice(-2)).toMatchObject([
        { tableId: BOLDO.tables[0], items: booked(lunch) },
        {
          tableId: null,
          orderName: 'Mesa 1',
          waiterId: memberId(BOLDO.email),
          items: booked(dinner),
        },
      ]);
    });

    it.each([
      ['was ordered before its order came in', true],
      ['was ordered while its payment waited', false],
    ])('after a charge at its table, though it %s', async (_, isOrderedFirst) => {
      const [charged, ordered] = [newSale(), newSale('tab')];
      for (const { input } of [charged, ordered]) input.createDto.tableId = BOLDO.tables[0];
      await queue(charged);
      if (isOrderedFirst) await queue(ordered);
      // Three losses are the limit of insist, so the pass gives up with the order created and its
      // payment missing. With two, the third attempt would have got through.
      demo.switches.add({ path: 'pos-orders/*/payments', times: 3, lose: 'request' });
      setLine(true);
      await passEnd();
      setLine(false);
      if (!isOrderedFirst) await queue(ordered);
      demo.clock.set(new Date(demo.clock.now().getTime() + 10 * 60_000));
      setLine(true);
      await flushOffline();
      // Once the charged sale has an orderId, isJoined stops it from blocking the table for an
      // order that is paid later, so both go out in this flush.
      expect(await queued()).toEqual([]);
      expect(findProblems(demo.state, [charged, ordered])).toEqual([]);
    });

    it('though somebody sits at its table by then', async () => {
      const tableId = BOLDO.tables[0];
      const seated = (kind: SampleSale['kind']) => {
        const sale = newSale(kind);
        sale.input.createDto.tableId = tableId;
        return sale;
      };
      const sales = [seated('tab'), seated('cash'), seated('tab')];
      await queue(...sales);
      setLine(true);
      await flushOffline();
      expect(findProblems(demo.state, sales)).toEqual([]);
      const tables = [...demo.state.orders.values()].map((order) => order.tableId);
      // The first tab occupies the table, so the sale that was paid at once is booked without one,
      // and the second tab is booked at the table again.
      expect(tables.slice(-3)).toEqual([tableId, null, tableId]);
    });

    it('and keeps its ways out when people try again what the service has stumbled over for an hour', async () => {
      await queue(newSale());
      const [sale] = await queued();
      // Sixty stumbles are about an hour: pauses of 5 and 10 seconds, then 58 of a minute each.
      // Beyond the short list of pauses, keepRefusal falls back to that minute.
      await getSyncStore().change(sale?.id ?? '', (known) => ({ ...known, stumbles: 60 }));
      demo.switches.add({ path: 'pos-orders', times: 9, answer: { status: 500 } });
      setLine(true);
      await retryOfflineSales(listOfflineSales(await queued()));
      // The failed retry must not wipe out the obstacle, because what people can do about the sale
      // is chosen by it.
      expect(listOfflineSales(await queued())).toMatchObject([{ obstacle: 'dish' }]);
    });

    it('not before the server wants to hear from it again', async () => {
      demo.switches.add({
        path: 'pos-orders',
        answer: { status: 503, headers: { 'Retry-After': '120' } },
      });
      await queue(newSale());
      setLine(true);
      await passEnd();
      returnToApp();
      await passEnd();
      // The app has returned to the front, which starts a pass after an ordinary outage, but the
      // two minutes that the server asked for still hold. An explicit flushOffline goes out
      // regardless.
      expect(steps()).toHaveLength(1);
      await flushOffline();
      expect(await queued()).toEqual([]);
    });
  });
});
