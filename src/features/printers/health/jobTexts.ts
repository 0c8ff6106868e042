import type { PrintJob } from '@/printing/print-jobs/PrintJob';

const DOCUMENTS: Partial<Record<string, string>> = {
  COMANDA_COCINA: 'Comanda',
  PRE_CUENTA: 'Pre-cuenta',
};

const CLOCK = new Intl.DateTimeFormat('es-CL', { hour: '2-digit', minute: '2-digit' });

export function jobTitle({ type, orderId }: Pick<PrintJob, 'type' | 'orderId'>): string {
  const document = DOCUMENTS[type] ?? 'Comprobante';
  return orderId ? `${document} · #${orderId.slice(0, 6)}` : document;
}

/** What went wrong, and since when. */
export function jobDetail({
  errorMessage,
  createdAt,
}: Pick<PrintJob, 'errorMessage' | 'createdAt'>): string {
  const created = new Date(createdAt);
  const time = Number.isNaN(created.getTime()) ? '' : CLOCK.format(created);
  return `${errorMessage || 'Sin imprimir'} · ${time}`;
}
