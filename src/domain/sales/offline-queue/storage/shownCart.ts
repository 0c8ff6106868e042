import { queryClient } from '@/core/cache/queryClient';
import { formatQuantity } from '@/core/text/quantity';
import type { ActiveOrder } from '../../cart/types';
import { methodsQuery } from '../../payments/methods/paymentMethodQueries';
import type { ShownSale } from './queuedSale';

/** What the cart is called by its people. */
export const shownCart = (
  { items, place, orderName, customerLabel }: ActiveOrder,
  branchId: string,
): ShownSale => ({
  lines: items.map(({ name, options, bundleSummary, measureQuantity, measureUnit = '' }) => ({
    name,
    ...(measureQuantity && { weight: `${formatQuantity(measureQuantity)} ${measureUnit}`.trim() }),
    ...(options.length > 0 && { options: options.map((option) => option.name) }),
    ...(bundleSummary && { parts: bundleSummary }),
  })),
  table: place.tableLabel ?? undefined,
  customer: orderName ?? customerLabel ?? undefined,
  tenders: tenderNames(branchId),
});

/** As this branch knows them. */
const tenderNames = (branchId: string) =>
  Object.fromEntries(
    (queryClient.getQueryData(methodsQuery(branchId).queryKey) ?? []).map(({ id, name }) => [
      id,
      name,
    ]),
  );
