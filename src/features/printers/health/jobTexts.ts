import { formatTime } from '@/core/dates/dates';
import type { UnprintedJob } from './UnprintedJob';

const DOCUMENTS: Partial<Record<string, string>> = {
  COMANDA_COCINA: 'Comanda',
  PRE_CUENTA: 'Pre-cuenta',
};

type Titled = Pick<UnprintedJob, 'type' | 'orderId' | 'payloadJson' | 'tableLabel'>;

/** With what stands on the paper, by which people look whether it came out: a sale without network has no number. */
export function jobTitle({ type, orderId, payloadJson, tableLabel }: Titled): string {
  const document = DOCUMENTS[type] ?? 'Comprobante';
  const { orderNumber } = Object(payloadJson);
  if (typeof orderNumber === 'number') return `${document} · #${orderNumber}`;
  if (tableLabel) return `${document} · Mesa ${tableLabel}`;
  return orderId ? `${document} · #${orderId.slice(0, 6)}` : document;
}

/** What went wrong, and since when. */
export function jobDetail({
  errorMessage,
  createdAt,
}: Pick<UnprintedJob, 'errorMessage' | 'createdAt'>): string {
  return `${errorMessage || 'Sin imprimir'} · ${formatTime(createdAt)}`;
}
