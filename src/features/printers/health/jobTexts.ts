import { formatTime } from '@/core/dates/dates';
import type { PrintJob } from '@/printing/print-jobs/PrintJob';

const DOCUMENTS: Partial<Record<string, string>> = {
  COMANDA_COCINA: 'Comanda',
  PRE_CUENTA: 'Pre-cuenta',
};

export function jobTitle({ type, orderId }: Pick<PrintJob, 'type' | 'orderId'>): string {
  const document = DOCUMENTS[type] ?? 'Comprobante';
  return orderId ? `${document} · #${orderId.slice(0, 6)}` : document;
}

/** What went wrong, and since when. */
export function jobDetail({
  errorMessage,
  createdAt,
}: Pick<PrintJob, 'errorMessage' | 'createdAt'>): string {
  return `${errorMessage || 'Sin imprimir'} · ${formatTime(createdAt)}`;
}
