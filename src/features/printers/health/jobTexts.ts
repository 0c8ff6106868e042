import { formatTime } from '@/core/dates/dates';
import type { PrintJob } from '@/printing/print-jobs/PrintJob';

const DOCUMENTS: Partial<Record<string, string>> = {
  COMANDA_COCINA: 'Comanda',
  PRE_CUENTA: 'Pre-cuenta',
};

type Titled = Pick<PrintJob, 'type' | 'orderId' | 'payloadJson'>;

/** With the number that stands on the paper, by which people look whether it came out. */
export function jobTitle({ type, orderId, payloadJson }: Titled): string {
  const document = DOCUMENTS[type] ?? 'Comprobante';
  const { orderNumber } = Object(payloadJson);
  const order = typeof orderNumber === 'number' ? orderNumber : orderId?.slice(0, 6);
  return order ? `${document} · #${order}` : document;
}

/** What went wrong, and since when. */
export function jobDetail({
  errorMessage,
  createdAt,
}: Pick<PrintJob, 'errorMessage' | 'createdAt'>): string {
  return `${errorMessage || 'Sin imprimir'} · ${formatTime(createdAt)}`;
}
