/*
 * Ties push messages to the print station, also in a process that a message started.
 * `prepareBackgroundPrinting` registers the handlers. Each message then goes to `printForMessage`,
 * which drops other kinds, restores the session if needed and wakes the station. Signing out goes
 * through `leaveStation`.
 */
import { onClearUser } from '@/core/session/clearUserHooks';
import { setPushTokenRevoker } from '@/core/session/signOut';
import { tokenStore } from '@/core/session/tokenStore';
import { pushNotifications } from '@/platform/pushNotifications';
import { hydrateThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import {
  endLeftTokenOnline,
  leavePushToken,
  revokePushToken,
} from '@/printing/push/pushRegistration';
import { isNewOnlineOrderPush } from '@/printing/push/pushWakeType';
import { endDrain } from '@/printing/station/drainRunner';
import { wakePrintStation } from '@/printing/station/printStation';
import { hydrateStationMode } from '@/printing/station/stationMode';
import { connectApi } from '../session/connectApi';
import { startSocketRecovery } from '../session/socketRecovery';
import { whenUserStoreHydrated } from '../session/whenUserStoreHydrated';
import { NOTIFICATION_CHANNELS } from './notificationChannels';

export function prepareBackgroundPrinting() {
  void hydrateStationMode();
  // Set before the return below, because `leaveStation` also ends the drain, which matters without
  // push as well.
  setPushTokenRevoker(leaveStation);
  if (!pushNotifications) return;
  endLeftTokenOnline();
  onClearUser(() => void leavePushToken());
  pushNotifications.onMessage('kova-push-wake', printForMessage);
  void pushNotifications.createChannels(NOTIFICATION_CHANNELS);
}

/** Both need the tokens of the user who signs out. */
async function leaveStation() {
  await Promise.all([endDrain(), revokePushToken()]);
}

async function printForMessage(message: unknown) {
  if (!isNewOnlineOrderPush(message)) return;
  // A token in memory means that the session is already there, so a running app skips the
  // restoring.
  if (!tokenStore.getAccessToken()) await restoreStation();
  await wakePrintStation();
}

/** In a process that the message started nothing is drawn, and so nobody else restores the session. */
async function restoreStation() {
  // Waits for all four but passes over failures: when one store can't be read, the station still
  // gets its try with the rest.
  await Promise.allSettled([
    tokenStore.hydrate(),
    whenUserStoreHydrated(),
    hydrateStationMode(),
    hydrateThermalPrinters(),
  ]);
  connectApi();
  startSocketRecovery();
}
