/*
 * Opens Android's battery optimization settings, or the app's own settings page where that fails.
 */
import { Linking } from 'react-native';
import type { BatterySettings } from './types';

export const batterySettings: BatterySettings | null = {
  open: () =>
    Linking.sendIntent('android.settings.IGNORE_BATTERY_OPTIMIZATION_SETTINGS').catch(() =>
      Linking.openSettings(),
    ),
};
