/*
 * Derives an invitation's status from the server's text or its dates, and puts that status and the
 * remaining time into words. Both calculations take the service's clock by default, and accept
 * another moment so that callers can fix it.
 */
import { serviceNow } from '@/core/dates/serviceClock';
import type { TeamInvitation } from './invitation';

const HOUR_MS = 60 * 60_000;
const DAY_MS = 24 * HOUR_MS;

type Dated = Pick<TeamInvitation, 'status' | 'revokedAt' | 'acceptedAt' | 'expiresAt'>;

/** "PENDING", "ACCEPTED", "EXPIRED", "REVOKED", or what else the server calls it. */
export function invitationStatus(
  { status, revokedAt, acceptedAt, expiresAt }: Dated,
  now = serviceNow(),
): string {
  // An empty text counts as none, and the dates decide. Upper case matters because the display
  // table is looked up by exact key.
  if (status) return status.toUpperCase();
  if (revokedAt) return 'REVOKED';
  if (acceptedAt) return 'ACCEPTED';
  // An unreadable date parses to NaN, which is never less than `now`, so it stays PENDING.
  return Date.parse(expiresAt) < now ? 'EXPIRED' : 'PENDING';
}

type StatusDisplay = { label: string; tone: 'success' | 'danger' | 'neutral' | 'warning' };

const PENDING: StatusDisplay = { label: 'Pendiente', tone: 'warning' };

const DISPLAYS: Readonly<Record<string, StatusDisplay | undefined>> = {
  ACCEPTED: { label: 'Aceptada', tone: 'success' },
  EXPIRED: { label: 'Expirada', tone: 'danger' },
  REVOKED: { label: 'Revocada', tone: 'neutral' },
};

export const invitationStatusDisplay = (status: string) => DISPLAYS[status] ?? PENDING;

type Expiry = {
  label: string;
  /** Less than a day is left. */
  urgent: boolean;
  expired: boolean;
};

/** In spans of 24 hours, not in days of the calendar. */
export function invitationExpiry(expiresAt: string, now = serviceNow()): Expiry {
  const left = Date.parse(expiresAt) - now;
  // NaN fails each comparison below, and would end up as an urgent "vence en NaN h".
  if (Number.isNaN(left)) {
    return { label: 'sin fecha de vencimiento', urgent: false, expired: false };
  }
  // Whole spans are counted: 23.9 hours ago gives 0 and "venció hoy", 50 hours ago gives 2.
  if (left <= 0)
    return { label: pastLabel(Math.floor(-left / DAY_MS)), urgent: false, expired: true };
  if (left >= DAY_MS) {
    // Rounded down so as not to promise too much: 47.9 hours left read as 1 day.
    const days = Math.floor(left / DAY_MS);
    const label = `vence en ${days} ${days === 1 ? 'día' : 'días'}`;
    return { label, urgent: false, expired: false };
  }
  const hours = Math.floor(left / HOUR_MS);
  const label = hours === 0 ? 'vence en menos de 1 h' : `vence en ${hours} h`;
  return { label, urgent: true, expired: false };
}

function pastLabel(days: number) {
  if (days === 0) return 'venció hoy';
  return days === 1 ? 'venció ayer' : `venció hace ${days} días`;
}
