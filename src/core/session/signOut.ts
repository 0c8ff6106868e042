import { publicApiClient } from '@/core/api/publicClient';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys } from './accountProfile';
import { accountTokenStore } from './accountTokenStore';
import { useCurrentUserStore } from './currentUserStore';
import { tokenStore } from './tokenStore';

const ACCOUNT_LOGOUT_TIMEOUT_MS = 5_000;

let revokePushToken: (() => Promise<void>) | null = null;

/** For start-up: ends this device's notifications, as long as the user's tokens are still there. */
export function setPushTokenRevoker(revoke: () => Promise<void>) {
  revokePushToken = revoke;
}

/** Ends the session in the business. That of the person's account stays. */
export async function leaveBusiness(): Promise<void> {
  await revokePushToken?.().catch(() => undefined);
  try {
    await tokenStore.clear();
  } finally {
    useCurrentUserStore.getState().clearUser();
  }
}

/** Forgets the account at once; the service is told in the background. */
export async function endAccountSession(): Promise<void> {
  if (!accountTokenStore.hasSession()) return;
  const accessToken = accountTokenStore.getAccessToken();
  const refreshToken = await accountTokenStore.getRefreshToken().catch(() => null);
  await accountTokenStore.clear();
  queryClient.removeQueries({ queryKey: accountKeys.me });
  if (accessToken || refreshToken) void reportLogout(accessToken, refreshToken);
}

/** Signs out of everything. */
export async function clearSession(): Promise<void> {
  await leaveBusiness();
  await endAccountSession();
}

/** Not through the account's client, which would try to renew the tokens that are to end. */
const reportLogout = (accessToken: string | null, refreshToken: string | null) =>
  publicApiClient
    .post('account/logout', {
      headers: accessToken ? { Authorization: `Bearer ${accessToken}` } : {},
      json: refreshToken ? { refreshToken } : {},
      timeout: ACCOUNT_LOGOUT_TIMEOUT_MS,
    })
    .catch(() => undefined);
