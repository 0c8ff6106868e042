import { formatShortDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/offlineSales';

export const plural = (count: number, word: string) => `${count} ${word}${count === 1 ? '' : 's'}`;

/** Everything that somebody would need to enter the line again. */
export function lineText(
  { quantity, name, weight, options = [], parts, notes }: OfflineSale['lines'][number],
  nameNow: string | undefined,
): string {
  const details = [weight, parts, ...options, notes && `«${notes}»`].filter(Boolean).join(', ');
  return `${quantity} × ${name ?? nameNow ?? 'Producto'}${details && ` (${details})`}`;
}

/** Where, to whom, by whom and when. */
export const peopleText = ({ table, customer, soldBy, createdAt }: OfflineSale) =>
  [
    table && `Mesa ${table}`,
    customer,
    soldBy && `Vendió ${soldBy.name}`,
    formatShortDateTime(createdAt),
  ]
    .filter(Boolean)
    .join(' · ');

export const paymentsText = ({ payments }: OfflineSale) =>
  payments.map(({ name = 'Pago', amount }) => `${name} ${formatCLP(amount)}`).join(' + ');
