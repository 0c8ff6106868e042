/*
 * Reduces a cart to the names that people recognise (its lines, table and customer) and pairs
 * payment method ids with their names. Both functions only read what the device already has, so
 * they work without a network.
 */
import { queryClient } from '@/core/cache/queryClient';
import { formatQuantity } from '@/core/text/quantity';
import type { ActiveOrder } from '../cart/types';
import { methodsQuery } from '../payment-methods/paymentMethodQueries';
import type { QueuedPayment, ShownSale } from './queuedSale';

/** What the cart is called by its people. */
export const shownCart = ({
  items,
  tableLabel,
  orderName,
  customerLabel,
}: ActiveOrder): ShownSale => ({
  lines: items.map(({ name, options, bundleSummary, measureQuantity, measureUnit = '' }) => ({
    name,
    ...(measureQuantity && { weight: `${formatQuantity(measureQuantity)} ${measureUnit}`.trim() }),
    ...(options.length > 0 && { options: options.map((option) => option.name) }),
    ...(bundleSummary && { parts: bundleSummary }),
  })),
  table: tableLabel ?? undefined,
  customer: orderName ?? customerLabel ?? undefined,
});

/** The names of the tenders, as this branch knows them. */
export function tenderNames(payments: readonly QueuedPayment[], branchId: string | undefined) {
  // Reads the cache and fetches nothing: without cached methods the result is empty, and a payment
  // whose method isn't among them gets no entry.
  const methods = queryClient.getQueryData(methodsQuery(branchId).queryKey) ?? [];
  return Object.fromEntries(
    payments.flatMap(({ paymentMethodId }) =>
      methods.filter(({ id }) => id === paymentMethodId).map(({ id, name }) => [id, name]),
    ),
  );
}
