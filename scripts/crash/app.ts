// The process that gets killed: the app's own queue and API client, on a device made of files.
import './fastClock';
import { configureApiClient, setEnvConfig, setSessionBridge } from '@/core/api/apiClient';
import { hydrateUserFromLogin, useCurrentUserStore } from '@/core/session/currentUserStore';
import '@/core/session/writeBehindStorage';
import { tokenStore } from '@/core/session/tokenStore';
import type { BusinessSession } from '@/core/session/types';
import { startOfflineQueue } from '@/domain/offline-queue/offlineQueue';
import { listOfflineSales, type OfflineSale } from '@/domain/offline-queue/offlineSales';
import { getSyncStore } from '@/domain/offline-queue/syncStore';
import { setLine } from '../device/network';
import { queueSale, type SampleSale } from './sampleSales';

/** What the cashier does with the till. Nobody ever presses a retry. */
export type Action =
  | { do: 'start'; apiUrl: string }
  | { do: 'signIn'; session: BusinessSession }
  | { do: 'chooseBranch'; branchId: string }
  | { do: 'sell'; sale: SampleSale }
  | { do: 'setLine'; isUp: boolean }
  | { do: 'look' };

/** Answers what the list of unsent sales shows. */
async function perform(action: Action): Promise<readonly OfflineSale[]> {
  switch (action.do) {
    case 'start':
      start(action.apiUrl);
      break;
    case 'signIn':
      await signIn(action.session);
      break;
    case 'chooseBranch':
      useCurrentUserStore.getState().setActiveBranch(action.branchId);
      break;
    case 'sell':
      await queueSale(getSyncStore(), action.sale);
      break;
    case 'setLine':
      setLine(action.isUp);
      break;
    case 'look':
      return listOfflineSales(await getSyncStore().all());
  }
  return [];
}

function start(apiUrl: string) {
  startOfflineQueue();
  setEnvConfig({ apiBaseUrl: apiUrl, appOrigin: '' });
  setSessionBridge({
    getActiveBranchId: () => useCurrentUserStore.getState().activeBranchId,
    onSessionRehydrate: () => {},
  });
  configureApiClient({
    getAccessToken: tokenStore.getAccessToken,
    getRefreshToken: tokenStore.getRefreshToken,
    onRefreshed: tokenStore.persist,
    onLogout: () => {},
  });
}

async function signIn(session: BusinessSession) {
  await tokenStore.clear();
  useCurrentUserStore.getState().clearUser();
  await tokenStore.persist(session.accessToken, session.refreshToken);
  hydrateUserFromLogin(session);
}

/** What fails is answered like a crash: the cashier does it again. */
const answerTo = (action: Action) => perform(action).catch(() => null);

process.on('message', async (action: Action) => process.send?.(await answerTo(action)));
process.on('disconnect', () => process.exit());
