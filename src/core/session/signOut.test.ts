/*
 * Signs in and out through the real session code, against a demo server that is started once for
 * all the tests. The helpers log in over HTTP and hand the answer to the sign-in functions; the
 * tests then compare the token stores, the user store and the query cache with what the server has
 * recorded. Those stores outlive a test, so they are emptied before each one. The service is told
 * of a sign-out in the background, so its side is polled for and not simply awaited.
 */
import { MutationObserver } from '@tanstack/react-query';
import { type Demo, startDemo } from '#demo/startDemo';
import { type AccountSession, accountApi } from '@/core/api/accountApi';
import { apiClient, setEnvConfig } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys } from './accountProfile';
import { accountTokenStore } from './accountTokenStore';
import { keepBranchFor } from './changeBranch';
import { useCurrentUserStore } from './currentUserStore';
import { establishAccountSession, establishSession } from './signIn';
import { clearSession, leaveBusiness, setPushTokenRevoker } from './signOut';
import { tokenStore } from './tokenStore';
import type { BusinessSession } from './types';
import '@/core/device/writeBehindStorage';

let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
});

afterAll(() => demo.close());

// The account is emptied at its store, which sends no logout. The business is left the full way,
// since the user store has to be cleared as well.
beforeEach(async () => {
  await accountTokenStore.clear();
  await leaveBusiness();
  demo.reset();
});

const enterBusiness = async (email: string) =>
  establishSession(
    await apiClient
      .post('auth/login', { json: { email, password: 'Boldo2026' } })
      .json<BusinessSession>(),
  );
const enterAccount = async () =>
  establishAccountSession(
    (await accountApi.login('duena@boldo.test', 'Boldo2026')) as AccountSession,
  );
const logouts = () => demo.switches.received.filter(({ path }) => path === 'account/logout');
/**
 * Goes on polling both while no logout has arrived and while the first one has no status yet.
 */
const untilLoggedOut = async () => {
  while (logouts()[0]?.status === undefined) await new Promise((done) => setTimeout(done, 5));
  return logouts();
};

it('keeps the branch of whoever signs in again, and never passes it on to somebody else', async () => {
  const branchAfter = async (email: string) => {
    useCurrentUserStore.getState().setActiveBranch('center');
    await enterBusiness(email);
    return useCurrentUserStore.getState().activeBranchId;
  };
  // The first sign-in finds no user and the second finds the same id, so the branch stays. The
  // third finds another id and sets it to null.
  expect(await branchAfter('duena@boldo.test')).toBe('center');
  expect(await branchAfter('duena@boldo.test')).toBe('center');
  expect(await branchAfter('caja@boldo.test')).toBeNull();
});

it('never takes an answer without tokens for a session', async () => {
  const answer = { status: 'mfa_required' } as unknown as BusinessSession;
  // The guard throws before any store is touched, so a user who was there would stay too.
  await expect(establishSession(answer)).rejects.toThrow('El servidor no abrió la sesión');
  expect(useCurrentUserStore.getState().user).toBeNull();
});

it('leaves a business with the account still open, after ending the notifications', async () => {
  await enterAccount();
  await enterBusiness('duena@boldo.test');
  let tokenWhileRevoking: string | null = null;
  // Leaving has to swallow this error: without a network, people could otherwise not sign out. The
  // token is noted first, as revoking needs it.
  setPushTokenRevoker(async () => {
    tokenWhileRevoking = tokenStore.getAccessToken();
    throw new Error('No network');
  });
  await leaveBusiness();
  expect(tokenWhileRevoking).toEqual(expect.any(String));
  expect(await tokenStore.getRefreshToken()).toBeNull();
  expect(useCurrentUserStore.getState().user).toBeNull();
  expect(accountTokenStore.hasSession()).toBe(true);
  expect(logouts()).toEqual([]);
  // Nobody who finds the old tokens gets in with them, and the list of open sessions is true.
  const signIns = () => [...demo.state.signIns.values()].map(({ kind }) => kind);
  // The report still has to list the sessions and delete its own after `leaveBusiness` has
  // resolved, which takes two entries to one.
  while (signIns().length > 1) await new Promise((done) => setTimeout(done, 5));
  expect(signIns()).toEqual(['account']);
});

it('lets what is on its way arrive in the name of whoever sent it', async () => {
  await enterBusiness('duena@boldo.test');
  let tokenAtTheEnd: string | null = null;
  const refund = new MutationObserver(queryClient, {
    async mutationFn() {
      await new Promise((done) => setTimeout(done, 50));
      tokenAtTheEnd = tokenStore.getAccessToken();
    },
  });
  // The refund has to start first: leaving waits only for writes that are already pending when it
  // looks.
  await Promise.all([refund.mutate(), leaveBusiness()]);
  expect(tokenAtTheEnd).toEqual(expect.any(String));
  expect(tokenStore.getAccessToken()).toBeNull();
});

it('waits half a minute for what never ends, and not a second time', async () => {
  await enterBusiness('duena@boldo.test');
  let end = () => {};
  const hanging = keepBranchFor(
    new Promise<void>((done) => {
      end = done;
    }),
  );
  // Faked before leaving starts, so that its limit of 30 seconds runs on this clock.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  const leaving = leaveBusiness();
  await jest.advanceTimersByTimeAsync(29_000);
  const before = tokenStore.getAccessToken();
  // 29 seconds are within the limit and 31 are past it. A second wait for the same work would keep
  // the token until 60.
  await jest.advanceTimersByTimeAsync(2000);
  const after = tokenStore.getAccessToken();
  jest.useRealTimers();
  // Lets the work finish, which also sets `isHanging` back for the sign-outs after this one.
  end();
  await Promise.all([leaving, hanging]);
  expect([before, after]).toEqual([expect.any(String), null]);
});

it('signs out of the account at once and tells the service in the background', async () => {
  await enterAccount();
  // Read now, because signing out drops both and the request has to carry them.
  const accessToken = accountTokenStore.getAccessToken();
  const refreshToken = await accountTokenStore.getRefreshToken();
  demo.switches.add({ path: 'account/logout', delayMs: 200 });

  await clearSession();
  expect(accountTokenStore.hasSession()).toBe(false);
  expect(queryClient.getQueryData(accountKeys.me)).toBeUndefined();
  expect(await untilLoggedOut()).toMatchObject([
    { status: 204, headers: { authorization: `Bearer ${accessToken}` }, body: { refreshToken } },
  ]);
});

it('ends the session also when its key expired while the device lay idle', async () => {
  demo.settings.accessTokenSeconds = 0;
  await enterBusiness('duena@boldo.test');
  // The token just issued stays expired, while the one that the report gets by renewing it is
  // valid again.
  demo.settings.accessTokenSeconds = 900;
  expect(demo.state.signIns.size).toBe(1);
  await leaveBusiness();
  while (demo.state.signIns.size > 0) await new Promise((done) => setTimeout(done, 5));
});
