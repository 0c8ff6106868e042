import {
  formatShortDateTime,
  formatTime,
  isoDateInTz,
  zonedWallTimeToUtcIso,
} from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';

/*
 * The service dates an order when it arrives, and has no field for when it was sold, nor for a ticket that came
 * out before. A dish's own note is what reaches every cook, also with a round that joins an account: so it begins
 * with that, and everybody else reads the note without it.
 */

/** What arrives sooner than that has no such note, and reaches the kitchen like any other order. */
export const LATE_MS = 60_000;

export type OfflineMark = {
  /** "19:02", with the day where that is another one. */
  soldAt: string;
  /** The kitchen has its ticket already. */
  isOnPaper: boolean;
};

const SOLD = 'Vendido sin conexión: ';
const ON_PAPER = ', ya salió en papel';
const SEPARATOR = ' · ';
const MARK = new RegExp(`^${SOLD}(.+?)(${ON_PAPER})?(?:${SEPARATOR}|$)`);

type Note = string | null | undefined;

export function withOfflineMark(
  note: Note,
  { soldAt, isOnPaper }: { soldAt: string; isOnPaper: boolean },
): string {
  const isToday = isoDateInTz(soldAt) === isoDateInTz(serviceNow());
  const time = isToday ? formatTime(soldAt) : formatShortDateTime(soldAt);
  return [`${SOLD}${time}${isOnPaper ? ON_PAPER : ''}`, note].filter(Boolean).join(SEPARATOR);
}

export function offlineMarkOf(note: Note): OfflineMark | null {
  const [, soldAt, onPaper] = MARK.exec(note ?? '') ?? [];
  return soldAt === undefined ? null : { soldAt, isOnPaper: onPaper !== undefined };
}

/** When a dish was ordered that came in at that time. What is of another day counts from then. */
export function orderedAt(note: Note, arrivedAt: string): number {
  const soldAt = offlineMarkOf(note)?.soldAt ?? '';
  const isTime = /^\d\d:\d\d$/.test(soldAt);
  return Date.parse(isTime ? zonedWallTimeToUtcIso(isoDateInTz(arrivedAt), soldAt) : arrivedAt);
}

/** What people have noted on the dish. */
export const withoutOfflineMark = (note: Note) => note?.replace(MARK, '') || null;
