/*
 * Settles the version once at load: the installed package's, else the Expo configuration's, else
 * empty.
 */
import { nativeApplicationVersion } from 'expo-application';
import Constants from 'expo-constants';
import type { AppVersion } from './types';

const installed = nativeApplicationVersion ?? Constants.expoConfig?.version ?? '';

export const appVersion = { installed, name: installed } satisfies AppVersion;
