import { formatElapsed, minutesSinceIso } from '@/core/dates/dates';
import { listSummary } from '@/ui/text/listSummary';
import type { NewWaitlistEntry, WaitlistEntry, WaitlistStatus } from './types';

const TOO_LONG_MINUTES = 30;
export const LARGEST_PARTY = 50;

export const WAITLIST_STATUS_LABEL: Readonly<Record<WaitlistStatus, string>> = {
  WAITING: 'Esperando',
  NOTIFIED: 'Avisado',
  SEATED: 'Sentado',
  CANCELLED: 'Cancelado',
};

export const minutosEsperando = ({ createdAt }: WaitlistEntry, now: number) =>
  minutesSinceIso(createdAt, now);

export const minutosDesdeAviso = ({ notifiedAt }: WaitlistEntry, now: number) =>
  Number.isNaN(Date.parse(notifiedAt ?? '')) ? null : minutesSinceIso(notifiedAt, now);

/** Whoever was called is on the way to a table, and no longer kept waiting. */
export const esperaExcesiva = (entry: WaitlistEntry, now: number, threshold = TOO_LONG_MINUTES) =>
  entry.status === 'WAITING' && minutosEsperando(entry, now) >= threshold;

export const formatEspera = formatElapsed;

export function resumenFila(
  entries: readonly WaitlistEntry[],
  now: number,
  threshold = TOO_LONG_MINUTES,
) {
  const waited = entries.reduce((sum, entry) => sum + minutosEsperando(entry, now), 0);
  return {
    enFila: entries.length,
    demorados: entries.filter((entry) => esperaExcesiva(entry, now, threshold)).length,
    esperaPromedio: Math.round(waited / Math.max(1, entries.length)),
  };
}

export type WaitlistForm = {
  customerName: string;
  customerPhone: string;
  partySize: string;
  notes: string;
};

export const EMPTY_WAITLIST_FORM: WaitlistForm = {
  customerName: '',
  customerPhone: '',
  partySize: '2',
  notes: '',
};

/** What is sent, or why it can't be. */
export function construirAltaWaitlist(
  form: WaitlistForm,
  branchId: string | null | undefined,
): NewWaitlistEntry | string {
  const customerName = form.customerName.trim();
  const customerPhone = form.customerPhone.trim();
  const notes = form.notes.trim();
  const partySize = Number(form.partySize);
  if (!customerName) return 'Falta el nombre.';
  if (!branchId) return 'Elegí una sucursal primero.';
  if (!Number.isInteger(partySize) || partySize < 1 || partySize > LARGEST_PARTY) {
    return `La cantidad de personas va de 1 a ${LARGEST_PARTY}.`;
  }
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
  { enFila, demorados, esperaPromedio }: ReturnType<typeof resumenFila>,
) {
  if (status === 'SEATED') return 'Los que ya pasaron a una mesa';
  if (status === 'CANCELLED') return 'Los que se fueron sin esperar';
  if (status === 'NOTIFIED') {
    return enFila > 0 ? `${enFila} avisados, todavía sin sentarse` : 'Nadie avisado ahora';
  }
  if (demorados > 0) return `${demorados} esperando hace más de 30 min`;
  return enFila > 0
    ? `${enFila} en la fila · ${formatEspera(esperaPromedio)} de espera`
    : 'Quién espera mesa ahora';
}

/** How many they are and how long they wait, or have waited. */
export function describeEntry(entry: WaitlistEntry, now: number) {
  const { status, partySize, customerPhone } = entry;
  const sinceNotice = status === 'NOTIFIED' ? minutosDesdeAviso(entry, now) : null;
  const waited = formatEspera(minutosEsperando(entry, now));
  const isOver = status === 'SEATED' || status === 'CANCELLED';
  const wait = isOver ? `esperó ${waited}` : `esperando hace ${waited}`;
  return [
    listSummary(partySize, null, 'personas', 'persona'),
    sinceNotice === null ? wait : `avisado hace ${formatEspera(sinceNotice)}`,
    ...(customerPhone ? [customerPhone] : []),
  ].join(' · ');
}
