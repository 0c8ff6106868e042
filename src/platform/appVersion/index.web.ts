import Constants from 'expo-constants';
import type { AppVersion } from './types';

export const appVersion = {
  // Every load of the page brings the newest app.
  installed: '',
  name: Constants.expoConfig?.version ?? '',
} satisfies AppVersion;
