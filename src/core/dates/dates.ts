import { LOCALE } from '../config/constants';
import { serviceNow } from './serviceClock';

type DateValue = string | number | Date;

const MINUTE_MS = 60_000;
const HOUR_MINUTES = 60;
const DAY_MINUTES = 24 * HOUR_MINUTES;

const CALENDAR_DATE = { year: 'numeric', month: '2-digit', day: '2-digit' } as const;

/** "20:00", as people here write it: the formats of Chile's locale say "8:00 p. m.". */
const TIME = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const;

const FORMATS = {
  date: { dateStyle: 'medium' },
  shortDateTime: { day: 'numeric', month: 'short', ...TIME },
  time: TIME,
  calendarDate: CALENDAR_DATE,
  clock: { ...CALENDAR_DATE, ...TIME, second: '2-digit' },
  inventoryDate: { day: '2-digit', month: 'short' },
  inventoryDateTime: { day: '2-digit', month: '2-digit', year: '2-digit', ...TIME },
  numericDateTime: { ...CALENDAR_DATE, ...TIME },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

/** Zones that older systems don't know, with one that shows the same time. */
const OLDER_ZONES: Readonly<Record<string, string>> = { 'America/Coyhaique': 'Etc/GMT+3' };

type FormatKind = keyof typeof FORMATS;

/** Building a formatter costs more than formatting a whole list with it. */
const formatters = new Map<string, Intl.DateTimeFormat>();

/** A formatter without a zone keeps the one that the device had when it was built. */
export const forgetDeviceZone = () => formatters.clear();

/** The texts for people. Without a zone they follow the device's, and an unreadable value gives none. */
export const formatDate = (value: DateValue, locale = LOCALE, zone?: string | null) =>
  formatAs('date', value, locale, zone);

export const formatDateTime = (value: DateValue, locale = LOCALE, zone?: string | null) =>
  [formatDate(value, locale, zone), formatTime(value, locale, zone)].filter(Boolean).join(', ');

/** Without the year. */
export const formatShortDateTime = (value: DateValue, zone?: string) =>
  formatAs('shortDateTime', value, LOCALE, zone);

export const formatTime = (value: DateValue, locale = LOCALE, zone?: string | null) =>
  formatAs('time', value, locale, zone);

export const formatInventoryDate = (
  value: DateValue,
  { time = false, zone }: { time?: boolean; zone?: string } = {},
) => formatAs(time ? 'inventoryDateTime' : 'inventoryDate', value, LOCALE, zone);

export function formatNumericDateTime(value: DateValue, { year = true } = {}) {
  const text = formatAs('numericDateTime', value, LOCALE);
  // A format without the year would write "5/1".
  return year ? text : text.replace(/\D\d{4}/, '');
}

/** To the second and alike in every engine, in the device's zone: "24-12-2026, 09:05:30". */
export function formatTimestamp(value: DateValue) {
  const date = new Date(value);
  if (!isReadable(date)) return '';
  const { day, month, year, hour, minute, second } = partsOf('clock', 'en-US', date);
  return `${day}-${month}-${year}, ${hour}:${minute}:${second}`;
}

/** The calendar date "YYYY-MM-DD" of an instant, or the empty text for an unreadable value. */
export function isoDateInTz(value: DateValue, zone?: string | null): string {
  const date = new Date(value);
  if (!isReadable(date)) return '';
  const { year, month, day } = partsOf('calendarDate', 'en-CA', date, zone);
  return `${year}-${month}-${day}`;
}

export const todayIso = () => isoDateInTz(serviceNow());

export const todayIsoInTz = (zone?: string | null) => isoDateInTz(serviceNow(), zone);

/**
 * The instant at which the zone's clocks show a date ("YYYY-MM-DD") and a time ("HH:MM"), and the first one where they
 * do so twice. Of a time that they leave out it is never earlier, so that no day begins before its midnight.
 */
export function zonedWallTimeToUtcIso(date: string, time: string, zone?: string | null): string {
  const wallTime = `${date}T${time}:00`;
  if (!zone) return new Date(wallTime).toISOString();
  const asked = Date.parse(`${wallTime}Z`);
  const near = asked - offsetAt(asked, zone);
  const instant = asked - offsetAt(near, zone);
  const isShown = instant + offsetAt(instant, zone) === asked;
  return new Date(isShown ? instant : Math.max(near, instant)).toISOString();
}

/** When the zone's clocks show the same once more, in the night in which they go back an hour. Null for other times. */
export function shownAgainAt(instant: number, zone?: string | null): number | null {
  const again = instant + HOUR_MINUTES * MINUTE_MS;
  return again + offsetAt(again, zone) === instant + offsetAt(instant, zone) ? again : null;
}

/** "desde las 17:17", with the day where that is another one. */
export const sinceText = (instant: number) =>
  isoDateInTz(instant) === todayIso()
    ? `desde las ${formatTime(instant)}`
    : `desde el ${formatShortDateTime(instant)}`;

/** Never negative, and 0 for a time that is missing or unreadable. */
export const minutesSinceIso = (value: string | null | undefined, now: number) =>
  Math.max(0, Math.floor((now - Date.parse(value ?? '')) / MINUTE_MS) || 0);

export function formatElapsed(minutes: number): string {
  if (!Number.isFinite(minutes) || minutes <= 0) return 'menos de 1 min';
  if (minutes < DAY_MINUTES) return formatDuration(minutes);
  const days = Math.floor(minutes / DAY_MINUTES);
  return days === 1 ? '1 día' : `${days} días`;
}

/** In hours, however many there are. */
export function formatDuration(minutes: number): string {
  if (minutes < HOUR_MINUTES) return `${minutes} min`;
  const hours = Math.floor(minutes / HOUR_MINUTES);
  const rest = minutes % HOUR_MINUTES;
  return rest === 0 ? `${hours} h` : `${hours} h ${rest}`;
}

const isReadable = (date: Date) => !Number.isNaN(date.getTime());

function formatAs(kind: FormatKind, value: DateValue, locale: string, zone?: string | null) {
  const date = new Date(value);
  return isReadable(date) ? formatterFor(kind, locale, zone).format(date) : '';
}

/** How far the zone's clocks are ahead of UTC, in milliseconds. */
export function offsetAt(instant: number, zone?: string | null) {
  const clock = partsOf('clock', 'en-US', new Date(instant), zone);
  const time = `${clock.hour}:${clock.minute}:${clock.second}`;
  return Date.parse(`${clock.year}-${clock.month}-${clock.day}T${time}Z`) - instant;
}

/** Engines order and separate the parts of a date differently, even for one locale. */
function partsOf(kind: FormatKind, locale: string, date: Date, zone?: string | null) {
  const parts: Partial<Record<Intl.DateTimeFormatPartTypes, string>> = {};
  for (const { type, value } of formatterFor(kind, locale, zone).formatToParts(date)) {
    parts[type] = value;
  }
  return parts;
}

function formatterFor(kind: FormatKind, locale: string, zone?: string | null) {
  const key = `${kind} ${locale} ${zone ?? ''}`;
  const known = formatters.get(key);
  if (known) return known;
  const formatter = buildFormatter(locale, FORMATS[kind], zone);
  formatters.set(key, formatter);
  return formatter;
}

function buildFormatter(
  locale: string,
  format: Intl.DateTimeFormatOptions,
  zone?: string | null,
): Intl.DateTimeFormat {
  try {
    return zonedFormatter(locale, format, zone || undefined);
  } catch {
    // Without a zone, a till shows its own place's time.
    return new Intl.DateTimeFormat(locale, format);
  }
}

/** For who must not be hours off: throws where the device has no such time. */
export function zonedFormatter(
  locale: string,
  format: Intl.DateTimeFormatOptions,
  timeZone: string | undefined,
): Intl.DateTimeFormat {
  try {
    return new Intl.DateTimeFormat(locale, { ...format, timeZone });
  } catch (error) {
    const olderZone = OLDER_ZONES[timeZone ?? ''];
    if (!olderZone) throw error;
    return new Intl.DateTimeFormat(locale, { ...format, timeZone: olderZone });
  }
}
