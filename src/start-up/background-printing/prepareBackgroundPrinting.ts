import { setPushTokenRevoker } from '@/core/session/signOut';
import { tokenStore } from '@/core/session/tokenStore';
import { pushNotifications } from '@/platform/pushNotifications';
import { hydrateThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { revokePushToken } from '@/printing/push/pushRegistration';
import { isNewOnlineOrderPush } from '@/printing/push/pushWakeType';
import { endDrain } from '@/printing/station/drainRunner';
import { drainAwake } from '@/printing/station/keepStationAlive';
import { hydrateStationMode } from '@/printing/station/stationMode';
import { connectApi } from '../session/connectApi';
import { whenUserStoreHydrated } from '../session/whenUserStoreHydrated';
import { NOTIFICATION_CHANNELS } from './notificationChannels';

export function prepareBackgroundPrinting() {
  void hydrateStationMode();
  setPushTokenRevoker(leaveStation);
  if (!pushNotifications) return;
  pushNotifications.onMessage('kova-push-wake', printForMessage);
  void pushNotifications.createChannels(NOTIFICATION_CHANNELS);
}

/** Both need the tokens of the user who signs out. */
async function leaveStation() {
  await Promise.all([endDrain(), revokePushToken()]);
}

async function printForMessage(message: unknown) {
  if (!isNewOnlineOrderPush(message)) return;
  if (!tokenStore.getAccessToken()) await restoreStation();
  await drainAwake();
}

/** In a process that the message started nothing is drawn, and so nobody else restores the session. */
async function restoreStation() {
  await Promise.allSettled([
    tokenStore.hydrate(),
    whenUserStoreHydrated(),
    hydrateStationMode(),
    hydrateThermalPrinters(),
  ]);
  connectApi();
}
