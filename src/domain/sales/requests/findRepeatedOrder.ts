import { unlessMissing } from '@/core/errors/unlessMissing';
import { LATE_MS } from '@/domain/orders/offlineMark';
import { isClosed } from '@/domain/orders/orderActions';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { accountsAt } from './accountsAt';
import { hasDishes } from './hasDishes';
import { refusalOf, unlessRefused } from './refusal';
import { findOrderId, type SendRequest } from './serverRecords';

type WantedOrder = Parameters<typeof findOrderId>[1] & {
  order?: Partial<CreatePosOrderDto>;
  /** When it had no answer, by the service's clock. An account that was opened later is that of other guests. */
  sentAt?: number;
};

/** The id of an order that is refused because the server has it: its answer got lost. Null for other refusals. */
export async function findRepeatedOrder(
  request: SendRequest,
  refusal: unknown,
  wanted: WantedOrder,
): Promise<string | null> {
  const { conflict, orderId } = refusalOf(refusal);
  if (conflict !== 'ORDER_DUPLICATE_OFFLINE_ID') return null;
  return orderId ?? findPlaced(request, wanted);
}

/**
 * The same for what is paid later. Where nobody finds the account any more that had its dishes, they count as sent, and
 * the answer is the id by which the device knows them.
 */
export const findRepeatedTab = async (
  request: SendRequest,
  refusal: unknown,
  wanted: WantedOrder,
): Promise<string | null> => {
  const { conflict } = refusalOf(refusal);
  const found = await unlessRefused(findRepeatedOrder(request, refusal, wanted));
  return found ?? (conflict === 'ORDER_DUPLICATE_OFFLINE_ID' ? wanted.id : null);
};

/** The id of an order that the server has for certain: its own, or that of the account which it has joined. */
export async function findPlaced(
  request: SendRequest,
  { id, order = {}, sentAt = Number.POSITIVE_INFINITY }: WantedOrder,
): Promise<string> {
  const { sessionId, tableId, items = [] } = order;
  const tillIds = sessionId ? [sessionId] : [];
  const ownId = sessionId && (await unlessMissing(findOrderId(request, { id, order, tillIds })));
  if (ownId) return ownId;
  const { accounts } = tableId
    ? await accountsAt<PosOrder>(request, { ...order, tableId })
    : { accounts: [] };
  const joined = accounts
    .filter(({ createdAt }) => !(Date.parse(createdAt) - sentAt > LATE_MS))
    .filter((account) => hasDishes(account, items))
    .sort((a, b) => Number(isClosed(a.status)) - Number(isClosed(b.status)));
  return joined[0]?.id ?? findOrderId(request, { id, order });
}

/**
 * For an order that is refused for anything else, though an earlier try had no answer. The server may judge it before
 * it looks for its id, and then that try speaks against it: it has taken the table, or the last of a dish.
 */
export async function findEarlierTry(
  request: SendRequest,
  refusal: unknown,
  { id, order, tillIds = order?.sessionId ? [order.sessionId] : [] }: WantedOrder,
): Promise<string | null> {
  if (refusalOf(refusal).isUnjudged) return null;
  return unlessRefused(findOrderId(request, { id, order, tillIds }));
}
