import { Linking } from 'react-native';
import type { Event } from 'react-native-notify-kit';
import { androidPermissions } from '../androidPermissions';
import type { AndroidPermission } from '../androidPermissions/types';
import type { ForegroundService } from './types';

const ID = 'KovaPrintListener';

let endTask: (() => void) | null = null;

export const foregroundService: ForegroundService | null = {
  async start({ title, message, link, color }, task) {
    await askForPermissions();
    const library = await import('react-native-notify-kit');
    const { default: notifications, AndroidForegroundServiceType, AndroidImportance } = library;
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
    notifications.onBackgroundEvent(openLink);
    const stopListening = notifications.onForegroundEvent((event) => void openLink(event));
    endTask = () => {
      isRunning = false;
      end();
      stopListening();
    };
  },

  async stop() {
    // The system answers a stop without a service by starting one.
    if (!endTask) return;
    endTask();
    endTask = null;
    const { default: notifications } = await import('react-native-notify-kit');
    await notifications.stopForegroundService().catch(() => undefined);
  },
};

/** Without the right to use Bluetooth, the system ends the whole app when the service starts. */
async function askForPermissions() {
  const { apiLevel, request } = androidPermissions;
  const needed: AndroidPermission[] = [];
  if (apiLevel >= 31) needed.push('BLUETOOTH_CONNECT');
  if (apiLevel >= 33) needed.push('POST_NOTIFICATIONS');
  if (!(await request(needed))) {
    throw new Error('Falta un permiso para seguir imprimiendo con la app cerrada.');
  }
}
