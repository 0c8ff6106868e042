import { isJwtExpired } from '@/core/api/jwt';
import { publicApiClient } from '@/core/api/publicClient';
import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys } from './accountProfile';
import { accountTokenStore } from './accountTokenStore';
import { branchWorkDone } from './changeBranch';
import { useCurrentUserStore } from './currentUserStore';
import { shareSignOut } from './sharedSignIn';
import { tellOfWait } from './tellOfWait';
import { tokenStore } from './tokenStore';

const REPORT_TIMEOUT_MS = 5_000;

let revokePushToken: (() => Promise<void>) | null = null;

/** For start-up: ends this device's notifications, as long as the user's tokens are still there. */
export function setPushTokenRevoker(revoke: () => Promise<void>) {
  revokePushToken = revoke;
}

type BetweenSales = (work: () => Promise<void>) => Promise<void>;

let betweenSales: BetweenSales = (work) => work();

/** For start-up: does the work after the unsent sale that is on its way, and before the next one. */
export function setBetweenSales(wait: BetweenSales) {
  betweenSales = wait;
}

/** A charge without an answer is in the queue by then. */
const LONGEST_WORK_MS = 30_000;

/** What was under way at the last sign-out has not ended: nobody waits for it a second time. */
let isHanging = false;

/** Ends what is under way, before the session it belongs to. */
export async function endWork() {
  isHanging = true;
  await waitInTime(
    workDone().then(() => {
      isHanging = false;
    }),
  );
}

const workDone = () => Promise.all([branchWorkDone(), writesDone()]);

async function waitInTime(work: Promise<unknown>) {
  const ended = withinLimit(work, { milliseconds: LONGEST_WORK_MS }).catch(() => undefined);
  await tellOfWait(ended, 'Después se cierra la sesión.');
}

/** Also those that no change of branch waits for: whoever gives money back has to hear what came of it. */
const writesDone = () =>
  new Promise<void>((resolve) => {
    const stop = queryClient.getMutationCache().subscribe(() => endIfDone());
    const endIfDone = () => {
      if (queryClient.isMutating() > 0) return;
      stop();
      resolve();
    };
    endIfDone();
  });

/**
 * Ends the session in the business. That of the person's account stays. What is under way ends first: money would
 * otherwise be booked in the name of whoever signs in next.
 */
export async function leaveBusiness(): Promise<void> {
  await endWork();
  await revokePushToken?.().catch(() => undefined);
  await endAtService(async () => {
    try {
      await tokenStore.clear();
    } finally {
      useCurrentUserStore.getState().clearUser();
    }
  });
}

/**
 * Has the service end the session in the background, once `forget` has taken its tokens from here. An order that is being
 * sent gets its payment first: a colleague would charge its guests again.
 */
export async function endAtService(forget: () => Promise<void>): Promise<void> {
  let ending: Promise<void> | null = null;
  const endOnce = () => {
    ending ??= forgetAndReport(forget);
    return ending;
  };
  // Whoever waits for that may charge once more.
  await waitInTime(betweenSales(() => (isHanging ? endOnce() : workDone().then(endOnce))));
  await endOnce();
}

async function forgetAndReport(forget: () => Promise<void>) {
  const accessToken = tokenStore.getAccessToken();
  const refreshToken = await tokenStore.getRefreshToken().catch(() => null);
  await forget();
  if (accessToken) void reportLeaving(accessToken, refreshToken).catch(() => undefined);
}

/** Forgets the account at once; the service is told in the background. */
export async function endAccountSession(): Promise<void> {
  if (!accountTokenStore.hasSession()) return;
  await shareSignOut();
  const accessToken = accountTokenStore.getAccessToken();
  const refreshToken = await accountTokenStore.getRefreshToken().catch(() => null);
  await accountTokenStore.clear();
  queryClient.removeQueries({ queryKey: accountKeys.me });
  if (accessToken || refreshToken) void reportLogout(accessToken, refreshToken);
}

/** Signs out of everything, in all windows: the others don't wait for what this one has to finish. */
export async function clearSession(): Promise<void> {
  await shareSignOut();
  await leaveBusiness();
  await endAccountSession();
}

/** The service ends a session by its id, which only the list of them tells. */
async function reportLeaving(accessToken: string, refreshToken: string | null) {
  // A device that lay idle holds one that opens nothing any more, while its session goes on.
  const token = isJwtExpired(accessToken) ? await renewed(refreshToken) : accessToken;
  const options = {
    headers: { Authorization: `Bearer ${token}` },
    timeout: REPORT_TIMEOUT_MS,
  };
  const sessions = await publicApiClient
    .get('auth/sessions', options)
    .json<{ id: string; isCurrent: boolean }[]>();
  const own = sessions.find(({ isCurrent }) => isCurrent);
  if (own) await publicApiClient.delete(`auth/sessions/${encodeURIComponent(own.id)}`, options);
}

async function renewed(refreshToken: string | null) {
  const json = { refreshToken };
  const answer = publicApiClient.post('auth/refresh', { json, timeout: REPORT_TIMEOUT_MS });
  return (await answer.json<{ accessToken: string }>()).accessToken;
}

/** Not through the account's client, which would try to renew the tokens that are to end. */
const reportLogout = (accessToken: string | null, refreshToken: string | null) =>
  publicApiClient
    .post('account/logout', {
      headers: accessToken ? { Authorization: `Bearer ${accessToken}` } : {},
      json: refreshToken ? { refreshToken } : {},
      timeout: REPORT_TIMEOUT_MS,
    })
    .catch(() => undefined);
