import { formatNumericDateTime } from '@/core/dates/dates';

/** One place where the signed-in user's sign-in is still open. */
export type SignInSession = {
  id: string;
  /** The sign-in of this device. */
  isCurrent: boolean;
  createdAt: string;
  userAgent?: string | null;
  deviceId?: string | null;
  ipAddress?: string | null;
};

/** The app names itself in some requests; in the others its HTTP library does. */
const APP_MARKERS = /kovapos|okhttp/i;

type Labels = readonly [marker: RegExp, label: string][];

/** In this order: an iPhone also names Mac OS, and Android also names Linux. */
const DEVICES: Labels = [
  [APP_MARKERS, 'App Kova POS'],
  [/iphone/i, 'iPhone'],
  [/ipad/i, 'iPad'],
  [/android/i, 'Android'],
  [/macintosh|mac os/i, 'Mac'],
  [/windows/i, 'Windows'],
  [/linux/i, 'Linux'],
];

/** In this order: Edge also names Chrome and Safari, and Chrome also names Safari. */
const BROWSERS: Labels = [
  [APP_MARKERS, ''],
  [/edg\//i, 'Edge'],
  [/chrome\//i, 'Chrome'],
  [/safari\//i, 'Safari'],
  [/firefox\//i, 'Firefox'],
];

const labelOf = (labels: Labels, userAgent: SignInSession['userAgent']) =>
  labels.find(([marker]) => marker.test(userAgent ?? ''))?.[1];

export function deviceLabel({ userAgent, deviceId }: SignInSession): string {
  const unknown = deviceId ? `Equipo ${deviceId.slice(0, 8)}` : 'Equipo desconocido';
  return labelOf(DEVICES, userAgent) ?? unknown;
}

export const browserLabel = (userAgent: SignInSession['userAgent']): string =>
  labelOf(BROWSERS, userAgent) ?? '';

/** Stays on one line. */
export const shortDate = (time: string) =>
  formatNumericDateTime(time, { year: false }).replace(/\s/g, '\u00A0');

/** This device's first, then the newest. */
export const sortSessions = (sessions: readonly SignInSession[]): SignInSession[] =>
  [...sessions].sort(
    (a, b) =>
      Number(b.isCurrent) - Number(a.isCurrent) ||
      Number(b.createdAt > a.createdAt) - Number(b.createdAt < a.createdAt),
  );
