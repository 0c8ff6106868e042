import { LOCALE } from '@/core/config/constants';
import { addDays } from '@/core/dates/calendarDate';
import {
  formatShortDateTime,
  formatTime,
  isoDateInTz,
  shownAgainAt,
  zonedWallTimeToUtcIso,
} from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { PosOrder } from './types';

/*
 * The service dates an order when it arrives, and has no field for when it was sold, nor for a ticket that came
 * out before. A dish's own note is what reaches every cook, also with a round that joins an account: so it begins
 * with that, and everybody else reads the note without it.
 */

/** What arrives sooner than that has no such note, and reaches the kitchen like any other order. */
export const LATE_MS = 60_000;

const DAY_MS = 24 * 60 * 60_000;

export type OfflineMark = {
  /** "19:02", with the day where it is long ago. */
  soldAt: string;
  /** The kitchen has its ticket already. */
  isOnPaper: boolean;
};

const SOLD = 'Vendido sin conexión: ';
const ON_PAPER = ', ya salió en papel';
const SEPARATOR = ' · ';
const MARK = new RegExp(`^${SOLD}(.+?)(${ON_PAPER})?(?:${SEPARATOR}|$)`);

type Note = string | null | undefined;

/** The cook's device reads the time, and may be in another zone than the one that writes it. */
const sharedZone = () => useCurrentUserStore.getState().timeZone;

export function withOfflineMark(
  note: Note,
  { soldAt, isOnPaper }: { soldAt: string; isOnPaper: boolean },
): string {
  // A night goes on after midnight: a time alone names the one that is nearest.
  const isNear = serviceNow() - Date.parse(soldAt) < DAY_MS / 2;
  const time = isNear ? formatTime(soldAt, LOCALE, sharedZone()) : formatShortDateTime(soldAt);
  return [`${SOLD}${time}${isOnPaper ? ON_PAPER : ''}`, note].filter(Boolean).join(SEPARATOR);
}

export function offlineMarkOf(note: Note): OfflineMark | null {
  const [, soldAt, onPaper] = MARK.exec(note ?? '') ?? [];
  return soldAt === undefined ? null : { soldAt, isOnPaper: onPaper !== undefined };
}

/** The date of an order as people read it, with the time at which all of it was sold where that was before. */
export function withSoldAt(date: string, { items = [] }: Pick<PosOrder, 'items'>): string {
  const [soldAt, ...others] = new Set(items.map(({ notes }) => offlineMarkOf(notes)?.soldAt));
  return soldAt && others.length === 0 ? `${date} · vendido ${soldAt}` : date;
}

/** When a dish was ordered that came in at that time. What was sold long before counts from then. */
export function orderedAt(note: Note, arrivedAt: string): number {
  const soldAt = offlineMarkOf(note)?.soldAt ?? '';
  const arrival = Date.parse(arrivedAt);
  if (!/^\d\d:\d\d$/.test(soldAt)) return arrival;
  const zone = sharedZone();
  const day = isoDateInTz(arrival, zone);
  const onDay = (date: string) => Date.parse(zonedWallTimeToUtcIso(date, soldAt, zone));
  const daysOff = Math.round((arrival - onDay(day)) / DAY_MS);
  const first = onDay(addDays(day, daysOff));
  const again = shownAgainAt(first, zone);
  return again !== null && again <= arrival ? again : first;
}

/** What people have noted on the dish. */
export const withoutOfflineMark = (note: Note) => note?.replace(MARK, '') || null;
