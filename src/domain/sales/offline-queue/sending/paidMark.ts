import { formatCLP, toDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';

const MARK = /^Ya pagó \$[\d.]+/;
const SEPARATOR = ' · ';
const LONGEST_NAME = 60;

/** What an order's name says of a payment that another device still has to send. */
export const paidMarkOf = (orderName: string | null | undefined) =>
  MARK.exec(orderName ?? '')?.[0] ?? null;

/** What people call the order, without that. */
export const nameBesideMark = (orderName: string | null | undefined) =>
  orderName?.slice(paidMarkOf(orderName)?.concat(SEPARATOR).length ?? 0) || null;

/** Whoever gives the order another name doesn't take the mark away. */
export const withMark = (mark: string | null, name: string | null) =>
  [mark, name].filter(Boolean).join(SEPARATOR).slice(0, LONGEST_NAME) || null;

/**
 * An order that waits for its payment looks unpaid to everybody else. Its name is the one note that the
 * service shows wherever somebody could charge or cancel it.
 */
export async function markAsPaid(request: SendRequest, { orderId, payments }: QueuedSale) {
  const { orderName } = await readOrder(request, orderId);
  if (paidMarkOf(orderName)) return { nameBefore: nameBesideMark(orderName) };
  const sum = payments.reduce(
    (total, { amount, tip = 0 }) => total.plus(amount).plus(tip),
    toDecimal(0),
  );
  await rename(request, orderId, withMark(`Ya pagó ${formatCLP(sum)}`, orderName));
  return { nameBefore: orderName ?? null };
}

/** Leaves the name alone that a colleague has given it since. */
export async function takeMarkBack(
  request: SendRequest,
  { orderId, nameBefore }: Pick<QueuedSale, 'orderId' | 'nameBefore'>,
) {
  const { orderName } = await readOrder(request, orderId);
  if (!paidMarkOf(orderName)) return;
  const name = nameBesideMark(orderName);
  // Beside the mark there may have been no room for all of it.
  await rename(request, orderId, nameBefore?.startsWith(name ?? '') ? nameBefore : name);
}

const readOrder = async (request: SendRequest, orderId = '') =>
  (await request(`pos-orders/${orderId}`, 'GET')) as PosOrder;

/** The server refuses an empty name, and takes a missing one for none. */
const rename = (request: SendRequest, orderId = '', name?: string | null) =>
  request(`pos-orders/${orderId}/order-name`, 'PATCH', { ...(name && { orderName: name }) });
