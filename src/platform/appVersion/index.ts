import { nativeApplicationVersion } from 'expo-application';
import Constants from 'expo-constants';
import type { AppVersion } from './types';

export const appVersion = {
  installed: nativeApplicationVersion ?? Constants.expoConfig?.version ?? '',
} satisfies AppVersion;
