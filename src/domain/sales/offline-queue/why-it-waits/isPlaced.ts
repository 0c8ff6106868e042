import { unlessMissing } from '@/core/errors/unlessMissing';
import { accountsAt } from '../../requests/accountsAt';
import { findOrderId, type SendRequest } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';
import { wantedAt } from './unpaidOrder';
import { type Account, hasGot } from './whereItGoes';

/** Only for `joinsOpenOrders`: the account that has the dishes of an order, where nothing else tells of that. */
export async function findAccountWith(
  request: SendRequest,
  sale: QueuedSale,
): Promise<string | null> {
  const { order } = sale;
  if (!order?.tableId) return null;
  const { accounts } = await accountsAt<Account>(request, order);
  const sent = { since: wantedAt(sale), dishes: order.items, notes: order.notes };
  return accounts.find((account) => hasGot(account, sent))?.id ?? null;
}

/** Whether the service has an order whose answer got lost. It is looked for before people are asked about it. */
export async function isPlaced(request: SendRequest, sale: QueuedSale): Promise<boolean> {
  const { order, postponedAt, stumbles } = sale;
  if (!order) return false;
  const { offlineId: id } = order;
  if (await unlessMissing(findOrderId(request, { id, order }))) return true;
  // Otherwise its guests have ordered the same from somebody else.
  const wasSent = postponedAt !== null || stumbles !== undefined;
  return wasSent && (await findAccountWith(request, sale)) !== null;
}
