/*
 * A browser gets null here, so callers check before each use.
 */
import type { PushNotifications } from './types';

export const pushNotifications: PushNotifications | null = null;
