// The process that gets killed: the app's own queue and API client, on a device made of files.
import { configureApiClient, setEnvConfig } from '@/core/api/apiClient';
import { hydrateUserFromLogin } from '@/core/session/currentUserStore';
import '@/core/session/writeBehindStorage';
import { tokenStore } from '@/core/session/tokenStore';
import type { BusinessSession } from '@/core/session/types';
import { flushOffline, startOfflineQueue } from '@/domain/offline-queue/offlineQueue';
import { resetSyncItems } from '@/domain/offline-queue/syncQueue';
import { getSyncStore } from '@/domain/offline-queue/syncStore';
import { setLine } from '../device/network';
import { queueSale, type SampleSale } from './sampleSales';

/** What the cashier does with the tablet. Each is answered once it is done. */
export type Action =
  | { do: 'start'; apiUrl: string; session: BusinessSession }
  | { do: 'sell'; sale: SampleSale }
  | { do: 'setLine'; isUp: boolean }
  /** Answered with the number of writes that are still queued. */
  | { do: 'retryAll' };

async function perform(action: Action): Promise<number> {
  switch (action.do) {
    case 'start':
      await start(action);
      break;
    case 'sell':
      await queueSale(getSyncStore(), action.sale);
      break;
    case 'setLine':
      setLine(action.isUp);
      break;
    case 'retryAll': {
      const queued = await getSyncStore().all();
      await resetSyncItems(
        getSyncStore(),
        queued.map(({ id }) => id),
      );
      await flushOffline();
    }
  }
  return (await getSyncStore().all()).length;
}

async function start({ apiUrl, session }: Extract<Action, { do: 'start' }>) {
  startOfflineQueue();
  setEnvConfig({ apiBaseUrl: apiUrl, appOrigin: '' });
  configureApiClient({
    getAccessToken: tokenStore.getAccessToken,
    getRefreshToken: tokenStore.getRefreshToken,
    onRefreshed: tokenStore.persist,
    onLogout: () => {},
  });
  await tokenStore.persist(session.accessToken, session.refreshToken);
  hydrateUserFromLogin(session);
}

process.on('message', async (action: Action) => process.send?.(await perform(action)));
process.on('disconnect', () => process.exit());
