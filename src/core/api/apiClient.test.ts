/*
 * Runs the business API client against a demo service, together with the real token store. Faults
 * are added to the demo's switches, which also record what arrives, so the tests judge the client
 * by its traffic, its errors and the callbacks it makes. The client's settings live in its module,
 * so a test that replaces some of them has to put them back. Before each test the demo is reset
 * and a user signs in, and that sign-in is then wiped from the records.
 */
import { inspect } from 'node:util';
import type { Fault } from '#demo/engine/switches';
import { type Demo, startDemo } from '#demo/startDemo';
import { compareClocks, serviceNow } from '@/core/dates/serviceClock';
import { tokenStore } from '@/core/session/tokenStore';
import type { BusinessSession } from '@/core/session/types';
import { secureStore } from '@/platform/secureStore';
import {
  apiClient,
  configureApiClient,
  refreshAccessToken,
  requestPermissionResync,
  setClientTelemetry,
  setEnvConfig,
  setNavigationAdapter,
  setPermissionResyncHandler,
  setSessionBridge,
  setStepUpHandler,
} from './apiClient';
import { publicApiClient } from './publicClient';

const HOUR = 3_600_000;
const PASSWORD = 'Boldo2026';

let demo: Demo;
const events: unknown[] = [];
/**
 * Does what a real sign-out does to the tokens, so that a test can look for their absence.
 */
const onLogout = jest.fn(() => void tokenStore.clear());
const onSessionRehydrate = jest.fn();
const navigate = jest.fn();
/**
 * The usual wiring, kept so that tests can swap one callback and return to it.
 */
const settings = {
  getAccessToken: tokenStore.getAccessToken,
  getRefreshToken: tokenStore.getRefreshToken,
  onRefreshed: tokenStore.persist,
  onLogout,
};

/**
 * Hands back the refresh token, so that a test can tell later whether it was replaced.
 */
async function signIn(email: string): Promise<string> {
  const session = await apiClient
    .post('auth/login', { json: { email, password: PASSWORD } })
    .json<BusinessSession>();
  await tokenStore.persist(session.accessToken, session.refreshToken);
  return session.refreshToken;
}

/** For the service an hour passes, so that it refuses a token that the device takes for valid. */
const outliveToken = () => demo.clock.set(new Date(demo.clock.now().getTime() + HOUR));

/**
 * Counts since the records were last cleared, and includes repeats and requests that were made to
 * fail.
 */
const callsTo = (path: string) => demo.switches.received.filter((call) => call.path === path);

beforeAll(async () => {
  demo = await startDemo();
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
  configureApiClient(settings);
  setSessionBridge({ getActiveBranchId: () => null, onSessionRehydrate });
  setNavigationAdapter({ navigate });
  setClientTelemetry((event) => events.push(event));
});

afterAll(() => demo.close());

beforeEach(async () => {
  jest.clearAllMocks();
  // Removes the handler of the test before, which would otherwise answer a demand for a second
  // factor.
  setStepUpHandler(null);
  demo.reset();
  demo.clock.set(new Date());
  demo.settings.accessTokenSeconds = 900;
  await signIn('duena@boldo.test');
  // Comes after the sign-in, because some tests count all requests and would find that one too.
  demo.switches.clear();
  events.length = 0;
});

describe('renewing the session', () => {
  // A token with 10 seconds left is renewed first, so 3 requests arrive. One with 20 seconds left
  // is sent, refused three times and sent again three times, which makes 6.
  it.each([
    ['before they are sent, when the token is about to expire', 10, 3],
    ['after their refusal, when it still looked valid', 20, 6],
  ])('happens once for many requests, %s', async (_, secondsLeft, calls) => {
    demo.settings.accessTokenSeconds = secondsLeft;
    const refreshToken = await signIn('duena@boldo.test');
    // The renewed token gets the usual lifetime again; with 10 seconds it would be due for renewal
    // at once.
    demo.settings.accessTokenSeconds = 900;
    // In both cases the old token is no longer good at the service, so an answer proves that a new
    // one was used.
    outliveToken();

    const answers = await Promise.all([1, 2, 3].map(() => apiClient.get('branches').json()));

    expect(answers).toEqual(Array(3).fill(expect.objectContaining({ items: expect.any(Array) })));
    expect(callsTo('branches')).toHaveLength(calls);
    // Comparing the whole list shows both that there was one renewal and that it used the token
    // from the sign-in.
    expect(callsTo('auth/refresh').map(({ body }) => body)).toEqual([{ refreshToken }]);
    expect(onSessionRehydrate).toHaveBeenCalledTimes(1);
    // The service gives out a new refresh token with each renewal, and the new one has to be
    // stored.
    expect(await tokenStore.getRefreshToken()).not.toBe(refreshToken);
  });

  it('happens only when it has to, although the clock of the device runs ahead', async () => {
    // The service now lags an hour behind, so its 900 second token ends 45 minutes before the
    // device's present time. Going by the device's clock alone would renew it without need.
    demo.clock.set(new Date(Date.now() - HOUR));
    await signIn('duena@boldo.test');
    await apiClient.get('branches');
    expect(callsTo('auth/refresh')).toHaveLength(0);
    // Now the token has run out for the service too. The first request renews it and the second
    // finds the new one good.
    outliveToken();
    await apiClient.get('branches');
    await apiClient.get('branches');
    expect(callsTo('auth/refresh')).toHaveLength(1);
  });

  it('needs no more than the refresh token that the device still has', async () => {
    await secureStore.removeItem('kova.accessToken');
    // Hydrating again makes the store take up the loss of the access token while the refresh token
    // is still there.
    await tokenStore.hydrate();
    expect(await apiClient.get('branches').json()).toHaveProperty('items');
    expect(callsTo('auth/refresh')).toHaveLength(1);
  });

  it('repeats a refused request only once', async () => {
    // Nine refusals are more than the client should use up, so a loop would show in the count.
    demo.switches.add({ path: 'branches', times: 9, answer: { status: 401 } });
    await expect(apiClient.get('branches')).rejects.toMatchObject({ status: 401 });
    // The request itself and one repeat after the renewal.
    expect(callsTo('branches')).toHaveLength(2);
    expect(callsTo('auth/refresh')).toHaveLength(1);
  });

  // A 403 means the session is over and signs out. A 502 or a lost connection says nothing about
  // the session, so the tokens stay and a later request can try again.
  it.each<[string, Omit<Fault, 'path'>, boolean, object]>([
    [
      'refused',
      { answer: { status: 403 } },
      true,
      { event: 'auth.token.revoked', data: { status: 403 } },
    ],
    [
      'failing',
      { answer: { status: 502 } },
      false,
      { event: 'auth.refresh.failed', data: { status: 502, reason: 'server' } },
    ],
    [
      'cut off',
      { lose: 'request' },
      false,
      { event: 'auth.refresh.failed', data: { reason: 'network' } },
    ],
  ])('signs out only when it is refused: %s', async (_, fault, isSignedOut, event) => {
    outliveToken();
    demo.switches.add({ path: 'auth/refresh', ...fault });
    // The caller gets the refusal of its own request, not the failure of the renewal behind it.
    await expect(apiClient.get('branches')).rejects.toMatchObject({ status: 401 });
    expect(tokenStore.getAccessToken() === null).toBe(isSignedOut);
    expect(events).toEqual([expect.objectContaining(event)]);
  });

  // The session changes while its renewal is under way. What comes back belongs to the former
  // session, so it must neither overwrite the new tokens nor sign anyone out.
  it.each([
    ['signed out', () => tokenStore.clear(), null],
    ['signed in again', () => tokenStore.persist('next', 'next-refresh'), 'next-refresh'],
  ])('changes nothing once the user has %s', async (_, change, refreshToken) => {
    // Goes through it twice, without a scripted refusal of the renewal and with one, since both
    // outcomes have to be ignored.
    for (const answer of [undefined, { status: 401 }]) {
      await signIn('duena@boldo.test');
      outliveToken();
      demo.switches.clear();
      // The change starts when the renewal reaches the service. It returns a promise, which
      // Boolean turns into true, so the fault applies whatever the promise comes to.
      demo.switches.add({ path: 'auth/refresh', answer, when: () => Boolean(change()) });

      const refused = apiClient.post('branches', { json: { name: 'Norte' } });

      await expect(refused).rejects.toMatchObject({ status: 401 });
      expect(callsTo('auth/refresh')).toHaveLength(1);
      // The post is not sent again, as it would create the branch in the name of someone else or
      // of nobody.
      expect(callsTo('branches')).toHaveLength(1);
      expect(await tokenStore.getRefreshToken()).toBe(refreshToken);
    }
    expect(onSessionRehydrate).not.toHaveBeenCalled();
    expect(onLogout).not.toHaveBeenCalled();
    expect(events).toEqual([]);
  });

  it('does not bring a user back who signs out while the new tokens are being stored', async () => {
    // Starts storing, signs out before that is done, and then waits, which puts the sign-out in
    // the middle of the writing.
    const onRefreshed = async (...tokens: Parameters<typeof tokenStore.persist>) => {
      const stored = tokenStore.persist(...tokens);
      await tokenStore.clear();
      await stored;
    };
    configureApiClient({ ...settings, onRefreshed });
    const result = await refreshAccessToken();
    // The usual settings return before the checks, so a failed check leaves nothing behind for the
    // next test.
    configureApiClient(settings);
    // The renewal itself worked at the service, yet it counts as transient, because there is no
    // session left that it could serve.
    expect(result).toEqual({ status: 'transient' });
    expect(onSessionRehydrate).not.toHaveBeenCalled();
    expect(await tokenStore.getRefreshToken()).toBeNull();
  });

  it('keeps the new tokens though the device cannot read the old one in that moment', async () => {
    const read = jest.fn(tokenStore.getRefreshToken);
    // The first read supplies the token to send, the second one fails, and later ones work again.
    read.mockImplementationOnce(tokenStore.getRefreshToken).mockRejectedValueOnce(new Error());
    configureApiClient({ ...settings, getRefreshToken: read });
    const result = await refreshAccessToken();
    configureApiClient(settings);
    expect(result).toMatchObject({ status: 'refreshed', accessToken: tokenStore.getAccessToken() });
    const held = await tokenStore.getRefreshToken();
    // The stored token must be one that the service knows. Had the client dropped the new one, the
    // device would be left with a token already used up.
    expect([...demo.state.signIns.values()].some((one) => one.refreshToken === held)).toBe(true);
  });

  it('does not repeat a request in the name of the next user', async () => {
    // The next user's tokens arrive while the refusal is on its way, so the 401 concerns a session
    // that is no longer current.
    const change = () => Boolean(tokenStore.persist('next', 'next-refresh'));
    demo.switches.add({ path: 'branches', answer: { status: 401 }, when: change });
    await expect(apiClient.post('branches')).rejects.toMatchObject({ status: 401 });
    // Counts all requests, so this rules out a renewal as well as a repeat.
    expect(demo.switches.received).toHaveLength(1);
  });

  // The session from the setup is still valid, but a wrong password is no sign of an expired
  // token.
  it('is not tried for a refused sign-in', async () => {
    const json = { email: 'caja@boldo.test', password: 'equivocada' };
    await expect(apiClient.post('auth/login', { json })).rejects.toMatchObject({
      message: 'Invalid credentials',
    });
    expect(callsTo('auth/refresh')).toHaveLength(0);
  });
});

it('does not end a session that was never there when a code is refused', async () => {
  // Without tokens there is nothing to renew and nothing to end, so the refusal just goes to the
  // caller.
  await tokenStore.clear();
  demo.switches.add({ path: 'invitations/redeem-code', answer: { status: 401 } });
  await expect(apiClient.post('invitations/redeem-code')).rejects.toMatchObject({ status: 401 });
  expect(onLogout).not.toHaveBeenCalled();
});

describe('a second factor', () => {
  it('is asked for, and the request is repeated with it', async () => {
    demo.switches.add({ path: 'branches', stepUpCode: '123456' });
    // Gives the code that the fault asks for, so the second attempt gets through.
    setStepUpHandler(async () => '123456');
    expect(await apiClient.get('branches').json()).toHaveProperty('items');
    expect(callsTo('branches')).toHaveLength(2);
  });

  // The user is asked once at most. A wrong code does not bring the question back, and a 428 with
  // another error code does not raise it at all.
  it.each([
    ['the user gives none', 'MFA_STEP_UP_REQUIRED', null, 1],
    ['it is wrong', 'MFA_STEP_UP_REQUIRED', '000000', 1],
    ['something else is missing', 'OTHER', '123456', 0],
  ])('leaves the refusal when %s', async (_, errorCode, code, timesAsked) => {
    const ask = jest.fn(async () => code);
    setStepUpHandler(ask);
    // Refuses each attempt whatever code it carries, which stands for a wrong code in the second
    // case.
    demo.switches.add({ path: 'branches', times: 9, answer: { status: 428, body: { errorCode } } });
    await expect(apiClient.get('branches')).rejects.toMatchObject({ status: 428, errorCode });
    expect(ask).toHaveBeenCalledTimes(timesAsked);
  });

  it('does not serve a request of someone who has signed out meanwhile', async () => {
    demo.switches.add({ path: 'branches', stepUpCode: '123456' });
    // Another user takes over while the question is open, and the code is given only after that.
    setStepUpHandler(async () => {
      await tokenStore.persist('next', 'next-refresh');
      return '123456';
    });
    await expect(apiClient.post('branches')).rejects.toMatchObject({ status: 428 });
    // The post stays unrepeated, since it would now run under the next user's token.
    expect(callsTo('branches')).toHaveLength(1);
  });
});

describe('a refusal', () => {
  // Several messages are joined with a comma and a space. Retry-After counts when it is a number
  // of seconds, such as 120; a date there gives 60 instead. A lock keeps its end as the text that
  // was sent.
  it.each<[string, NonNullable<Fault['answer']>, object]>([
    [
      'with several messages',
      { status: 400, body: { message: ['Falta el total', 'Falta la caja'], error: 'Bad Request' } },
      { message: 'Falta el total, Falta la caja', code: 'Bad Request', status: 400 },
    ],
    [
      'for asking too often',
      { status: 429, headers: { 'Retry-After': '120' } },
      { name: 'RateLimitError', retryAfter: 120 },
    ],
    [
      'for asking too often, until a date',
      { status: 429, headers: { 'Retry-After': 'Wed, 21 Oct 2026 07:28:00 GMT' } },
      { name: 'RateLimitError', retryAfter: 60 },
    ],
    [
      'of a locked account',
      { status: 423, headers: { 'X-Locked-Until': '2026-10-21T07:28:00Z' } },
      { name: 'AccountLockedError', lockedUntil: '2026-10-21T07:28:00Z' },
    ],
  ])('%s is decoded', async (_, answer, error) => {
    demo.switches.add({ path: 'branches', answer });
    await expect(apiClient.get('branches')).rejects.toMatchObject(error);
  });

  it('that is the page of a proxy is reported', async () => {
    // Replaces one fetch, so the answer is a page of markup, as something between the app and the
    // service might send. It can't be read as JSON.
    jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('<p>', { status: 502 }));
    await expect(apiClient.get('branches')).rejects.toMatchObject({
      message: 'Request failed with status 502',
      response: { status: 502 },
    });
    // The caller still gets an error with a made-up message, and the event tells that the body was
    // unreadable.
    expect(events).toEqual([expect.objectContaining({ event: 'api.error_body_parse_failed' })]);
  });

  it('leads to the screen that the service asks for', async () => {
    const incomplete = { status: 412, body: { errorCode: 'ONBOARDING_INCOMPLETE' } };
    const withoutFactor = { status: 403, body: { error: 'MFA_SETUP_REQUIRED' } };
    // The same answer as for branches, but on a path under auth, where it must not move people to
    // another screen.
    demo.switches.add({ path: 'auth/sessions', answer: incomplete });
    demo.switches.add({ path: 'branches', answer: incomplete });
    demo.switches.add({ path: 'users', answer: withoutFactor });
    // Three refusals lead to two moves: none for auth/sessions, and one each for the other two.
    for (const path of ['auth/sessions', 'branches', 'users']) {
      await expect(apiClient.get(path)).rejects.toThrow();
    }
    expect(navigate.mock.calls).toEqual([
      [{ to: '/auth/select-branch' }],
      [{ to: '/auth/mfa-setup' }],
    ]);
  });

  it('for lack of a permission has the grants read again, at most every ten seconds', async () => {
    const resync = jest.fn();
    setPermissionResyncHandler(resync);
    const answer = { status: 403, body: { permission: { missing: ['POS_VOID_ORDER'] } } };
    demo.switches.add({ path: '**', times: 9, answer });
    // Refusing the very request that reads the grants must not have them read again, or it would
    // set itself off in a circle.
    await expect(apiClient.get('auth/me/permissions')).rejects.toThrow();
    expect(resync).not.toHaveBeenCalled();
    await expect(apiClient.get('branches')).rejects.toMatchObject(answer.body);
    await expect(apiClient.get('branches')).rejects.toThrow();
    // The two refusals for branches come within ten seconds, so the second one asks for nothing.
    expect(resync).toHaveBeenCalledTimes(1);
    // Takes the time as an argument, so the test can step just past the ten seconds without
    // waiting.
    expect(requestPermissionResync(Date.now() + 10_001)).toBe(true);
  });

  // Errors and telemetry may end up in logs, so neither may hold on to tokens, codes, passwords or
  // bodies. Three kinds of failure are tried: a refusal after a second factor, a lost connection,
  // and an answer that can't be parsed.
  it('keeps nothing of what was sent or received', async () => {
    setStepUpHandler(async () => '123456');
    // Asks for a code other than the one the handler gives, so the request has carried '123456'
    // and still fails.
    demo.switches.add({ path: 'branches', stepUpCode: 'other' });
    demo.switches.add({ path: 'users', lose: 'request' });
    const secrets = ['approval-token', '4321', 'clave-secreta', '123456'];
    const options = {
      json: { pin: '4321', password: 'clave-secreta' },
      headers: { 'X-Approval-Token': 'approval-token' },
    };
    const failures: unknown[] = [];
    const keep = (error: unknown) => failures.push(error);
    await apiClient.post('branches', options).catch(keep);
    await apiClient.post('users', options).catch(keep);
    // The body is not JSON, and some engines quote the text in their parse error.
    jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('clave-secreta'));
    await apiClient.post('auth/login', options).json().catch(keep);

    // Makes sure that all three requests failed; a success would leave nothing to search.
    expect(failures).toHaveLength(3);
    // Goes to any depth and shows hidden properties too, so that a cause or an attached request is
    // searched as well.
    const reachable = inspect([failures, events], { depth: null, showHidden: true });
    for (const secret of [...secrets, tokenStore.getAccessToken()]) {
      expect(reachable).not.toContain(secret);
    }
  });
});

it('names the user and the branch where they matter', async () => {
  // With an active branch, the header goes out for branches but not for auth/sessions or healthz.
  // The public client names neither the branch nor the user.
  setSessionBridge({ getActiveBranchId: () => 'branch-1', onSessionRehydrate });
  demo.switches.add({ path: '**', times: 9, answer: { status: 200 } });
  for (const path of ['branches', 'auth/sessions', 'healthz']) {
    // A parameter that is undefined is left out of the query rather than sent as text.
    await apiClient.get(path, { searchParams: { page: 1, status: undefined } });
  }
  await publicApiClient.get('releases');
  // The bridge outlives the test, so the branch is taken away again before the checks.
  setSessionBridge({ getActiveBranchId: () => null, onSessionRehydrate });
  const sent = demo.switches.received.map(({ path, query, headers }) => [
    path,
    query,
    headers['x-branch-id'],
    headers.authorization,
  ]);
  const bearer = `Bearer ${tokenStore.getAccessToken()}`;
  expect(sent).toEqual([
    ['branches', { page: '1' }, 'branch-1', bearer],
    ['auth/sessions', { page: '1' }, undefined, bearer],
    ['healthz', { page: '1' }, undefined, bearer],
    ['releases', {}, undefined, undefined],
  ]);
});

// Engines word this failure differently, and code that recognises it by the message needs one
// fixed wording. Given an error object, toThrow compares the message.
it('words a missing network as React Native does, whatever the engine says', async () => {
  demo.switches.add({ path: 'branches', lose: 'request' });
  await expect(apiClient.get('branches')).rejects.toThrow(new TypeError('Network request failed'));
});

it('gives up a request that takes too long, or that nobody waits for any more', async () => {
  // The service stays silent for both requests, so only the client can end them.
  demo.switches.add({ path: 'branches', times: 2, lose: 'silence' });
  const tooSlow = apiClient.get('branches', { timeout: 50 });
  // The two endings keep different names, so that callers can tell a slow service from a request
  // they dropped themselves.
  await expect(tooSlow).rejects.toMatchObject({ name: 'TimeoutError' });
  const controller = new AbortController();
  const unwanted = apiClient.get('branches', { signal: controller.signal });
  controller.abort();
  await expect(unwanted).rejects.toMatchObject({ name: 'AbortError' });
});

// A network's sign-in page can carry a Date of its own, and believing it would shift the reckoning
// of when tokens expire. The type of the content decides.
it.each([
  ['the page on which a network asks people to sign in', 'text/html', false],
  ['the service', 'application/json; charset=utf-8', true],
])('the time that %s tells (%s) is believed: %p', async (_whose, type, isBelieved) => {
  const headers = { Date: 'Thu, 01 Jan 2015 12:00:00 GMT', 'Content-Type': type };
  const fetching = jest.spyOn(globalThis, 'fetch');
  fetching.mockResolvedValueOnce(new Response('{}', { headers }));
  await publicApiClient.get('health').text();
  // The year of the header shows up in the service's time only if the answer was believed.
  expect(new Date(serviceNow()).getUTCFullYear() === 2015).toBe(isBelieved);
  // Sets the comparison back to the device's own time, which would otherwise stay years off for
  // whatever runs next.
  compareClocks(Date.now());
  fetching.mockRestore();
});
