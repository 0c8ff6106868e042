/*
 * Gives a job's status its Spanish label and a tone, and decides whether it can be retried. Tones
 * are names, which the card turns into colours.
 */
import type { PrintJobStatus } from '@/printing/print-jobs/PrintJob';

export type JobTone = 'muted' | 'warning' | 'success' | 'danger';

type StatusLabel = { label: string; tone: JobTone };

/**
 * Must hold each status of PrintJobStatus, or it does not compile.
 */
const STATUS_LABELS: Record<PrintJobStatus, StatusLabel> = {
  PENDING: { label: 'En cola', tone: 'warning' },
  SENT: { label: 'Enviado', tone: 'warning' },
  PRINTED: { label: 'Impreso', tone: 'success' },
  FAILED: { label: 'Falló', tone: 'danger' },
  CANCELLED: { label: 'Descartado', tone: 'muted' },
};

/** A newer server may know more statuses than this app. */
export const printJobStatusLabel = (status: string): StatusLabel =>
  (STATUS_LABELS as Partial<Record<string, StatusLabel>>)[status] ?? {
    label: status,
    tone: 'muted',
  };

/**
 * Jobs still waiting or sent give false, as does a status unknown here.
 */
export const isPrintJobRetryable = (status: string) => status === 'FAILED';
