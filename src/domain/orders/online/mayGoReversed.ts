import type { QueryClient } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { formatCLP, toDecimal } from '@/core/money/money';
import { showDialog } from '@/ui';
import { isCompletable } from '../orderActions';
import type { PosOrder, ServerAmount } from '../types';
import { lookBriefly } from './lookBriefly';
import { webOrderOf } from './webOrderOf';

type Sale = Pick<PosOrder, 'id' | 'locationId' | 'channel' | 'qrToken' | 'total' | 'amountPaid'>;

type Payment = { offlineId?: string | null; status: string; amount: ServerAmount };

/** What went back of one is no longer owed either, such as a dish. */
const RECEIVED = ['COMPLETED', 'PARTIALLY_REFUNDED'];

/**
 * Answers whether an order may be handed over. Where its payment on the web has gone back to the guest, people decide:
 * the sale still looks paid.
 */
export async function mayGoReversed(client: QueryClient, sale: Sale): Promise<boolean> {
  if (!isCompletable(sale.total, sale.amountPaid)) return true;
  const returned = await lookBriefly(findReturned(client, sale), 'sales');
  if (!returned) return true;
  return showDialog({
    title: '¿Entregar sin cobrar?',
    message: `Los ${formatCLP(returned.total)} que el cliente pagó en línea se le devolvieron. Antes de entregarle el pedido, acordá con él cómo lo paga.`,
    cancelLabel: 'Volver',
    confirmLabel: 'Entregar igual',
  });
}

async function findReturned(client: QueryClient, sale: Sale) {
  const order = await webOrderOf(client, sale, { isReadNow: true });
  if (order?.paymentStatus !== 'REFUNDED') return null;
  const path = `pos-orders/${encodeURIComponent(sale.id)}/payments`;
  const { items } = await apiClient.get(path).json<{ items: Payment[] }>();
  // Only tills name their payments. At one, the guest may have paid all of it again, or just what was added.
  const missing = items
    .filter(({ offlineId, status }) => offlineId && RECEIVED.includes(status))
    .reduce((rest, { amount }) => rest.minus(amount), toDecimal(sale.total));
  return missing.lessThan(1) ? null : order;
}
