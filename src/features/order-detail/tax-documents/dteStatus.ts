/*
 * Maps the status of a tax document to a label with its tone, and tells which statuses are still
 * under way and which one may be tried again. A status that has no entry gets no label and counts
 * as neither.
 */
import { colors } from '@/ui/tokens';

/** What the tax service has made of a document. */
type DteStatus = 'PENDING_SEND' | 'SENT' | 'ACCEPTED' | 'REJECTED' | 'VOIDED';

export type DteDocument = {
  /** Newer ones may be unknown here. */
  status: DteStatus | (string & {});
  folio?: string | number | null;
  rejectedReason?: string | null;
};

const LABELS: Record<DteStatus, { label: string; tone: string }> = {
  PENDING_SEND: { label: 'En cola', tone: colors.warning },
  SENT: { label: 'Enviada al SII', tone: colors.warning },
  ACCEPTED: { label: 'Aceptada por el SII', tone: colors.success },
  REJECTED: { label: 'Rechazada', tone: colors.danger },
  VOIDED: { label: 'Anulada', tone: colors.textFaint },
};

type Status = DteDocument['status'] | undefined;

/**
 * An own-property check keeps a status named like an inherited member, such as 'toString', from
 * finding one.
 */
export const dteStatusLabel = (status: Status) =>
  status !== undefined && Object.hasOwn(LABELS, status) ? LABELS[status as DteStatus] : undefined;

export const isDtePending = (status: Status) => status === 'PENDING_SEND' || status === 'SENT';

export const isDteRetryable = (status: Status) => status === 'REJECTED';
