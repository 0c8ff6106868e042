import { accountTokenStore } from '@/core/session/accountTokenStore';
import { tokenStore } from '@/core/session/tokenStore';
import { flushInBackground } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { startPrintStation } from '@/printing/station/printStation';
import { connectApi } from './connectApi';
import { restoreSession } from './restoreSession';
import { startSocketRecovery } from './socketRecovery';

/** Wires the API and restores the stored session. Run again, it does both anew. */
export async function bootstrapApi(): Promise<void> {
  // Tokens that can't be read mean a new sign-in, which needs the API all the same.
  await Promise.allSettled([tokenStore.hydrate(), accountTokenStore.hydrate()]);
  connectApi();
  startSocketRecovery();
  await restoreSession();
  // The network and the user were there before the API, and won't be announced again.
  flushInBackground();
  startPrintStation();
}
