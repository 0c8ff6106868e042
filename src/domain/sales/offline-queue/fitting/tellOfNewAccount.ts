import { addToast } from '@/core/notices/addToast';
import { isClosed } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { accountsAt } from '../../requests/accountsAt';
import type { SendRequest } from '../../requests/serverRecords';

type Placed = {
  orderId: string;
  tableId: string | null | undefined;
  tableLabel: string | null | undefined;
  locationId: string | null | undefined;
};

/**
 * For dishes that were to join the account of a table. A colleague may have charged that a moment before: then they are
 * an account of their own, whose guests think that all is paid.
 */
export async function tellOfNewAccount(request: SendRequest, placed: Placed) {
  const { orderId, tableId, tableLabel, locationId } = placed;
  if (!tableId) return;
  const place = { tableId, locationId: locationId ?? undefined };
  const { accounts } = await accountsAt<PosOrder>(request, place);
  const open = accounts.filter(({ status }) => !isClosed(status));
  if (open.length === 0 || open.some(({ id }) => id !== orderId)) return;
  addToast({
    title: `La cuenta de la mesa ${tableLabel ?? ''} ya estaba cerrada`,
    description:
      'Este pedido quedó en una cuenta nueva, sin cobrar. Avisales antes de que se vayan.',
    color: 'warning',
    timeout: 0,
  });
}
