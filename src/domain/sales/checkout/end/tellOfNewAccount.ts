import { addToast } from '@/core/notices/addToast';
import { isClosed } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { accountsAt } from '../../requests/accountsAt';
import { send } from '../../requests/send';
import type { PlacedSale } from '../sale-record/types';

type Table = { tableId: string | null; tableLabel: string | null };

/**
 * For dishes that were to join the account of a table. A colleague may have charged that a moment before: then they are
 * an account of their own, whose guests think that all is paid.
 */
export async function tellOfNewAccount(sale: PlacedSale, { tableId, tableLabel }: Table) {
  const { orderId, locationId, isJoined } = sale;
  if (isJoined || !tableId) return;
  const place = { tableId, locationId: locationId ?? undefined };
  const { accounts } = await accountsAt<PosOrder>(send, place);
  if (accounts.some(({ id, status }) => id !== orderId && !isClosed(status))) return;
  addToast({
    title: `La cuenta de la mesa ${tableLabel ?? ''} ya estaba cerrada`,
    description:
      'Este pedido quedó en una cuenta nueva, sin cobrar. Avisales antes de que se vayan.',
    color: 'warning',
    timeout: 0,
  });
}
