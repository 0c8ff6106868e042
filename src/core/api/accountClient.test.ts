/*
 * Runs the account client against a demo service, with the real account token store behind it. The
 * tests share one demo and one store and do not reset them in between, so their order matters: the
 * first signs in and ends without a session, and the later ones begin from there.
 */
import { type Demo, startDemo } from '#demo/startDemo';
import { accountTokenStore } from '@/core/session/accountTokenStore';
import { accountApiClient, configureAccountClient } from './accountClient';
import { setEnvConfig, setSessionBridge } from './apiClient';
import type { RenewedTokens } from './tokenRenewal';

let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
  // A branch is active here, so that its absence from the account's requests can be shown.
  setSessionBridge({ getActiveBranchId: () => 'branch-1', onSessionRehydrate: jest.fn() });
  configureAccountClient({
    getAccessToken: accountTokenStore.getAccessToken,
    getRefreshToken: accountTokenStore.getRefreshToken,
    onRefreshed: accountTokenStore.persist,
    onSessionLost: () => void accountTokenStore.clear(),
  });
});

afterAll(() => demo.close());

/**
 * Counts what reached the service, repeats included.
 */
const callsTo = (path: string) => demo.switches.received.filter((call) => call.path === path);

it('renews the session of the account until the service refuses', async () => {
  const json = { email: 'duena@boldo.test', password: 'Boldo2026' };
  const session = await accountApiClient.post('account/login', { json }).json<RenewedTokens>();
  await accountTokenStore.persist(session.accessToken, session.refreshToken);
  // The service is now an hour ahead and refuses a token that the device still takes for valid.
  demo.clock.set(new Date(Date.now() + 3_600_000));

  await Promise.all([1, 2, 3].map(() => accountApiClient.get('account/me').json()));
  expect(callsTo('account/refresh')).toHaveLength(1);
  // Three requests are refused, share one renewal, and are sent again: 3 + 3 = 6.
  expect(callsTo('account/me')).toHaveLength(6);
  expect(callsTo('account/me')[0]?.headers).not.toHaveProperty('x-branch-id');

  // Once the service has forgotten its sign-ins, renewing is refused as well, which ends the
  // session on the device.
  demo.state.signIns.clear();
  await expect(accountApiClient.get('account/me')).rejects.toMatchObject({ status: 401 });
  expect(accountTokenStore.hasSession()).toBe(false);
});

it('hands a refused sign-in to its caller', async () => {
  demo.switches.clear();
  const json = { email: 'duena@boldo.test', password: 'equivocada' };
  await expect(accountApiClient.post('account/login', { json })).rejects.toMatchObject({
    message: 'Invalid credentials',
  });
  expect(callsTo('account/refresh')).toHaveLength(0);
});

it.each([
  [undefined, { name: 'RateLimitError', retryAfter: 30 }],
  ['TOO_MANY_CODES', { name: 'ApiError', errorCode: 'TOO_MANY_CODES', status: 429 }],
])('tells a general limit from one with a code of its own: %s', async (errorCode, error) => {
  const answer = { status: 429, body: { errorCode }, headers: { 'Retry-After': '30' } };
  // With no errorCode the JSON body is empty, which makes it a general limit.
  demo.switches.add({ path: 'account/resend-code', answer });
  await expect(accountApiClient.post('account/resend-code')).rejects.toMatchObject(error);
});
