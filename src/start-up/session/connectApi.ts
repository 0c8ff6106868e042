/*
 * Connects the API clients to the token stores, the current user, the navigation and the live
 * link. Business and account have separate tokens, and so separate ways to renew and to end. The
 * clients get functions rather than values, so they ask for a token or branch when they need it,
 * and report back when tokens were renewed or a session is lost.
 */
import { configureAccountClient } from '@/core/api/accountClient';
import {
  configureApiClient,
  setClientTelemetry,
  setEnvConfig,
  setNavigationAdapter,
  setSessionBridge,
} from '@/core/api/apiClient';
import { isServiceReachable } from '@/core/api/isServiceReachable';
import { env } from '@/core/config/env';
import { accountTokenStore } from '@/core/session/accountTokenStore';
import { hydrateUserFromLogin, useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { updateSocketToken } from '@/domain/live/realtime/socket';
import { setServiceCheck } from '@/platform/network/serviceCheck';
import { reportClientEvent } from '../crash-reports/crashReports';
import { navigationAdapter } from '../navigation/navigationAdapter';
import { endBusinessSession } from './endBusinessSession';

/** Gives the API clients the service's address, the tokens and the ways to move the app. */
export function connectApi() {
  setEnvConfig({ apiBaseUrl: env.apiBaseUrl, appOrigin: env.storefrontOrigin });
  setServiceCheck(isServiceReachable);
  setNavigationAdapter(navigationAdapter);
  setClientTelemetry(reportClientEvent);
  setSessionBridge({
    getActiveBranchId: () => useCurrentUserStore.getState().activeBranchId,
    onSessionRehydrate(session) {
      // A session that comes without a user leaves the current one as it is.
      if (session.user) hydrateUserFromLogin(session);
    },
  });
  configureApiClient({
    getAccessToken: tokenStore.getAccessToken,
    getRefreshToken: tokenStore.getRefreshToken,
    // Stored first: if that fails, the live link keeps its earlier token.
    async onRefreshed(accessToken, refreshToken) {
      await tokenStore.persist(accessToken, refreshToken);
      updateSocketToken(accessToken);
    },
    onLogout: () => void endBusinessSession(),
  });
  configureAccountClient({
    getAccessToken: accountTokenStore.getAccessToken,
    getRefreshToken: accountTokenStore.getRefreshToken,
    onRefreshed: accountTokenStore.persist,
    onSessionLost: () => void endAccountSession(),
  });
}

/** Work in a business goes on without the account behind it. */
async function endAccountSession() {
  // With no account session there is nothing to end, and nobody gets sent to the login.
  if (!accountTokenStore.hasSession()) return;
  // A store that can't be cleared must not keep the person from the login.
  await accountTokenStore.clear().catch(() => undefined);
  if (!useCurrentUserStore.getState().user) navigationAdapter.navigate({ to: '/(auth)/login' });
}
