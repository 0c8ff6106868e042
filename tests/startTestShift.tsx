import { notifyManager, QueryClientProvider } from '@tanstack/react-query';
import { act } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { startDemo } from '#demo/startDemo';
import {
  apiClient,
  configureApiClient,
  setEnvConfig,
  setSessionBridge,
} from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { runClearUserHooks } from '@/core/session/clearUserHooks';
import { hydrateUserFromLogin, useCurrentUserStore } from '@/core/session/currentUserStore';
import type { BusinessSession } from '@/core/session/types';
import type { BranchSettings } from '@/domain/branches/types';
import { expectFailures } from './expectFailures';

// Answers arrive by themselves, and React wants to know that a test expects them.
notifyManager.setNotifyFunction((notify) => act(notify));
// Timers and events change the screen by themselves, too: of those React doesn't ask.
beforeEach(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
});

/** A test that fails before its end leaves its shift open, and the service would keep Jest waiting. */
const openShifts = new Set<() => Promise<void>>();
afterAll(async () => {
  for (const end of openShifts) await end();
});

/** The app may still talk to a service that closes, and writes down that it is gone. */
let stopExpecting = () => {};

/** The lunch of the stand-in service, with somebody of the restaurant signed in. */
export async function startTestShift(email = 'duena@boldo.test') {
  const demo = await startDemo({ situation: 'busy-lunch' });
  stopExpecting();
  let tokens: { accessToken?: string; refreshToken?: string | null } = {};
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
  configureApiClient({
    getAccessToken: () => tokens.accessToken ?? null,
    getRefreshToken: async () => tokens.refreshToken ?? null,
    onRefreshed: async (accessToken, refreshToken) => {
      tokens = { accessToken, refreshToken };
    },
    onLogout: () => {},
  });
  setSessionBridge({
    getActiveBranchId: () => useCurrentUserStore.getState().activeBranchId,
    onSessionRehydrate: hydrateUserFromLogin,
  });
  async function signIn(email: string, branchId: string = BRANCHES.center) {
    const session = await apiClient
      .post('auth/login', { json: { email, password: SAMPLE_PASSWORD } })
      .json<BusinessSession>();
    tokens = session;
    hydrateUserFromLogin(session);
    useCurrentUserStore.getState().setActiveBranch(branchId);
  }
  await signIn(email);
  demo.switches.clear();

  async function end() {
    if (!openShifts.delete(end)) return;
    queryClient.clear();
    stopExpecting = expectFailures();
    await demo.close();
    // What tries again by itself until somebody signs out would keep Jest waiting.
    runClearUserHooks();
  }
  openShifts.add(end);

  return {
    demo,
    /** Whoever had the tablet signs out, and somebody else signs in. */
    async handOver(next: string, branchId?: string) {
      useCurrentUserStore.getState().clearUser();
      queryClient.clear();
      await signIn(next, branchId);
    },
    /** Settings of the branch in which it works. */
    setBranch: (changes: Partial<BranchSettings>) =>
      Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, changes),
    /** What reached the service since the last call, as "POST pos-orders". */
    takeCalls: () =>
      demo.switches.received.splice(0).map(({ method, path }) => `${method} ${path}`),
    wrapper: ({ children }: { children: ReactNode }) => (
      <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
    ),
    end,
  };
}
