/*
 * Posts a discount to an order's adjustments, either bare through `sendDiscount`, which leaves
 * errors and cache to its caller, or as a mutation that refreshes the order and the lists and
 * reports failures.
 */
import { mutationOptions } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { showErrorToast } from '@/core/errors/errorToast';
import type { Patience } from '@/core/writes/sending';
import { orderPath } from '@/domain/orders/ordersApi';
import type { CartDiscount } from '../cart/types';

export type OrderDiscount = Pick<CartDiscount, 'mode' | 'value'> & {
  orderId: string;
  reason?: string | null;
  /** The whole order when absent. */
  orderItemId?: string;
  /** By which the server recognises a discount that it already has. */
  offlineId?: string;
  headers?: Record<string, string>;
};

export function sendDiscount(
  { orderId, reason, headers, ...discount }: OrderDiscount,
  patience?: Patience,
) {
  const written = reason?.trim();
  // A reason of blanks alone trims to an empty string, and spreading that adds no key, so the body
  // goes without `reason`. The order id goes into the path and the headers onto the request, not
  // into the body.
  const json = { type: 'DISCOUNT', ...discount, ...(written && { reason: written }) };
  return apiClient
    .post(orderPath(orderId, 'adjustments'), { json, headers, ...patience })
    .json<unknown>();
}

export const applyDiscountMutation = mutationOptions({
  mutationFn: (discount: OrderDiscount) => sendDiscount(discount),
  onSuccess: (_answer, { orderId }, _before, { client }) =>
    refresh(client, orderKeys.detail(orderId), orderKeys.lists()),
  onError(error) {
    // A missing approval gets no toast. It stays with the caller as the mutation's error, to be
    // answered by asking for one.
    if (!isApprovalRequiredError(error)) showErrorToast(error);
  },
});
