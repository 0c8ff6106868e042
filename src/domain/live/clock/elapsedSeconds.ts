import { serviceNow } from '@/core/dates/serviceClock';

/** Whole seconds since a timestamp. Never negative, and 0 for an unreadable one. */
export const elapsedSeconds = (since: string, now = serviceNow()) =>
  Math.max(0, Math.floor((now - Date.parse(since)) / 1000) || 0);
