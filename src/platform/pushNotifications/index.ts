import { defineTask } from 'expo-task-manager';
import { Platform } from 'react-native';
import type { PushNotifications } from './types';

/** The library has more to load than the first screen should wait for. */
const loadLibrary = () => import('expo-notifications');

export const pushNotifications: PushNotifications | null = {
  service: 'EXPO',

  async getToken(projectId) {
    const library = await loadLibrary();
    let permission = await library.getPermissionsAsync();
    if (!permission.granted && permission.canAskAgain) {
      permission = await library.requestPermissionsAsync();
    }
    if (!permission.granted) return null;
    return (await library.getExpoPushTokenAsync({ projectId })).data;
  },

  async endToken() {
    const library = await loadLibrary();
    // Otherwise the library tells its service of the next token by itself, in the place of the old one.
    await library.setAutoServerRegistrationEnabledAsync(false);
    await library.unregisterForNotificationsAsync();
  },

  deviceInfo: () => ({
    os: 'android',
    osVersion: String(Platform.Version),
    model: Platform.OS === 'android' ? (Platform.constants.Model ?? null) : null,
  }),

  onMessage(taskName, handle) {
    defineTask(taskName, ({ data }) => handle(data));
    void register(taskName).catch(() => undefined);
  },

  async createChannels(channels) {
    const { AndroidImportance, setNotificationChannelAsync } = await loadLibrary();
    const importance = { high: AndroidImportance.HIGH, max: AndroidImportance.MAX };
    await Promise.allSettled(
      channels.map(({ id, ...channel }) =>
        setNotificationChannelAsync(id, {
          ...channel,
          importance: importance[channel.importance],
          enableVibrate: true,
        }),
      ),
    );
  },
};

async function register(taskName: string) {
  const { registerTaskAsync, setNotificationHandler } = await loadLibrary();
  // Whoever has the app open hears of the order from the app.
  setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: false,
      shouldShowList: true,
      shouldPlaySound: false,
      shouldSetBadge: false,
    }),
  });
  await registerTaskAsync(taskName);
}
