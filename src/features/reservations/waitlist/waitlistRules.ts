/*
 * Turns waiting-list entries into the sentences people read, and a typed form into what is sent.
 * The current time is handed in as a number rather than read here, so the same input gives the
 * same text. For a queue, summarizeQueue works out the figures first and describeQueue then picks
 * the sentence for the status. For a form, waitlistEntryOf gives either an object to send or a
 * text that says what to mend, and the caller tells them apart by type.
 */
import { formatElapsed, minutesSinceIso } from '@/core/dates/dates';
import { guestTextProblems } from '@/domain/room/reservations/guestTexts';
import { listSummary } from '@/ui/text/listSummary';
import type { NewWaitlistEntry, WaitlistEntry, WaitlistStatus } from './types';

/**
 * The limit belongs to the late side: 30 minutes is late, 29 is not. The sentence of describeQueue
 * prints this number too.
 */
const TOO_LONG_MINUTES = 30;
export const LARGEST_PARTY = 50;

export const WAITLIST_STATUS_LABEL: Readonly<Record<WaitlistStatus, string>> = {
  WAITING: 'Esperando',
  NOTIFIED: 'Avisado',
  SEATED: 'Sentado',
  CANCELLED: 'Cancelado',
};

const minutesWaited = ({ createdAt }: WaitlistEntry, now: number) =>
  minutesSinceIso(createdAt, now);

/**
 * Null means that the time of the notice is missing or can't be read; describeEntry then tells the
 * wait since createdAt instead.
 */
const minutesSinceNotice = ({ notifiedAt }: WaitlistEntry, now: number) =>
  Number.isNaN(Date.parse(notifiedAt ?? '')) ? null : minutesSinceIso(notifiedAt, now);

/** Whoever was called is on the way to a table, and no longer kept waiting. */
export const waitsTooLong = (entry: WaitlistEntry, now: number, threshold = TOO_LONG_MINUTES) =>
  entry.status === 'WAITING' && minutesWaited(entry, now) >= threshold;

export function summarizeQueue(
  entries: readonly WaitlistEntry[],
  now: number,
  threshold = TOO_LONG_MINUTES,
) {
  // The average takes in all the entries given, whatever their status, while the late ones are
  // counted among WAITING only. Dividing by at least 1 makes an empty queue give 0 rather than
  // NaN.
  const waited = entries.reduce((sum, entry) => sum + minutesWaited(entry, now), 0);
  return {
    inQueue: entries.length,
    late: entries.filter((entry) => waitsTooLong(entry, now, threshold)).length,
    averageWait: Math.round(waited / Math.max(1, entries.length)),
  };
}

export type WaitlistForm = {
  customerName: string;
  customerPhone: string;
  partySize: string;
  notes: string;
};

/**
 * The party size is text, like the other fields, and becomes a number in waitlistEntryOf.
 */
export const EMPTY_WAITLIST_FORM: WaitlistForm = {
  customerName: '',
  customerPhone: '',
  partySize: '2',
  notes: '',
};

/** What is sent, or why it can't be. */
export function waitlistEntryOf(
  form: WaitlistForm,
  branchId: string | null | undefined,
): NewWaitlistEntry | string {
  const customerName = form.customerName.trim();
  const customerPhone = form.customerPhone.trim();
  const notes = form.notes.trim();
  // Text that is no number becomes NaN, which fails the whole-number check below, as 1.5 does.
  const partySize = Number(form.partySize);
  // Just the first problem is told, though several texts may be too long.
  const [tooLong] = Object.values(guestTextProblems(form));
  // The order of these checks decides which message is seen when several things are wrong: name,
  // long texts, branch, then party size.
  if (!customerName) return 'Falta el nombre.';
  if (tooLong) return tooLong;
  if (!branchId) return 'Elegí una sucursal primero.';
  if (!Number.isInteger(partySize) || partySize < 1 || partySize > LARGEST_PARTY) {
    return `La cantidad de personas va de 1 a ${LARGEST_PARTY}.`;
  }
  // Spreading an empty text adds nothing, so a blank phone or note leaves its key out of the
  // request.
  return {
    locationId: branchId,
    customerName,
    partySize,
    ...(customerPhone && { customerPhone }),
    ...(notes && { notes }),
  };
}

/** The state of the queue in one line. */
export function describeQueue(
  status: WaitlistStatus,
  { inQueue, late, averageWait }: ReturnType<typeof summarizeQueue>,
) {
  if (status === 'SEATED') return 'Los que ya pasaron a una mesa';
  if (status === 'CANCELLED') return 'Los que se fueron sin esperar';
  if (status === 'NOTIFIED') {
    return inQueue > 0 ? `${inQueue} avisados, todavía sin sentarse` : 'Nadie avisado ahora';
  }
  // Late entries go before the average: waits of 31 and 2 minutes read as one person late, not as
  // an average of 17.
  if (late > 0) return `${late} esperando hace más de ${TOO_LONG_MINUTES} min`;
  return inQueue > 0
    ? `${inQueue} en la fila · ${formatElapsed(averageWait)} de espera`
    : 'Quién espera mesa ahora';
}

/** How many they are and how long they wait, or have waited. */
export function describeEntry(entry: WaitlistEntry, now: number) {
  const { status, partySize, customerPhone } = entry;
  const sinceNotice = status === 'NOTIFIED' ? minutesSinceNotice(entry, now) : null;
  const waited = formatElapsed(minutesWaited(entry, now));
  const isOver = status === 'SEATED' || status === 'CANCELLED';
  const wait = isOver ? `esperó ${waited}` : `esperando hace ${waited}`;
  // Non-breaking spaces keep a phone number from being split between two lines.
  return [
    listSummary(partySize, null, 'personas', 'persona'),
    sinceNotice === null ? wait : `avisado hace ${formatElapsed(sinceNotice)}`,
    ...(customerPhone ? [customerPhone.replaceAll(' ', '\u00a0')] : []),
  ].join(' · ');
}
