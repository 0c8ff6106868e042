import { Linking } from 'react-native';
import type { Event } from 'react-native-notify-kit';
import { androidPermissions } from '../androidPermissions';
import type { AndroidPermission } from '../androidPermissions/types';
import type { ForegroundService } from './types';
import { wakeLock } from './wakeLock';

type Notifications = typeof import('react-native-notify-kit')['default'];

const ID = 'KovaPrintListener';

/** How often, and after how many milliseconds, to look whether the system has ended a service. */
const CHECKS = 40;
const CHECK_MS = 50;

let endTask: (() => void) | null = null;
let hasAsked = false;

export const foregroundService: ForegroundService | null = {
  async start({ title, message, link, color }, task) {
    await askForPermissions();
    const library = await import('react-native-notify-kit');
    const { default: notifications, AndroidForegroundServiceType, AndroidImportance } = library;
    // After an update, that of the old code goes on, and a new task would never begin.
    if (await isShown(notifications)) await endService(notifications);

    let isRunning = true;
    let end = () => {};
    const ended = new Promise<void>((resolve) => {
      end = resolve;
    });
    notifications.registerForegroundService(() => Promise.race([task(() => isRunning), ended]));

    const openLink = async ({ type, detail }: Event) => {
      const isPressed = type === library.EventType.PRESS && detail.notification?.id === ID;
      if (isPressed) await Linking.openURL(link);
    };

    const channelId = await notifications.createChannel({
      id: ID,
      name: 'Impresión automática',
      importance: AndroidImportance.LOW,
    });
    await notifications.displayNotification({
      id: ID,
      title,
      body: message,
      android: {
        channelId,
        asForegroundService: true,
        // Others may run only some hours a day.
        foregroundServiceTypes: [
          AndroidForegroundServiceType.FOREGROUND_SERVICE_TYPE_CONNECTED_DEVICE,
        ],
        smallIcon: 'notification_icon',
        color,
      },
    });
    // The service alone lets the processor sleep once the screen is off.
    wakeLock?.hold();
    notifications.onBackgroundEvent(openLink);
    const stopListening = notifications.onForegroundEvent((event) => void openLink(event));
    endTask = () => {
      isRunning = false;
      end();
      stopListening();
      wakeLock?.release();
    };
  },

  async stop() {
    hasAsked = false;
    // The system answers a stop without a service by starting one.
    if (!endTask) return;
    const { default: notifications } = await import('react-native-notify-kit');
    await endService(notifications).catch(() => undefined);
    endTask();
    endTask = null;
  },
};

const isShown = async (notifications: Notifications) =>
  (await notifications.getDisplayedNotifications()).some(({ id }) => id === ID);

/** Waits for the end: the system closes the whole app when the next start overtakes it. */
async function endService(notifications: Notifications) {
  await notifications.stopForegroundService();
  for (let check = 0; await isShown(notifications); check++) {
    if (check === CHECKS) throw new Error('The earlier service goes on.');
    await new Promise((resolve) => setTimeout(resolve, CHECK_MS));
  }
}

/**
 * Without the right to use Bluetooth, the system ends the whole app when the service starts. Asks
 * people once: the question itself takes the app from the screen, and whoever comes back tries again.
 */
async function askForPermissions() {
  const { apiLevel, areGranted, request } = androidPermissions;
  const needed: AndroidPermission[] = [];
  if (apiLevel >= 31) needed.push('BLUETOOTH_CONNECT');
  if (apiLevel >= 33) needed.push('POST_NOTIFICATIONS');
  const check = hasAsked ? areGranted : request;
  hasAsked = true;
  if (!(await check(needed))) {
    throw new Error('Falta un permiso para seguir imprimiendo con la app cerrada.');
  }
}
