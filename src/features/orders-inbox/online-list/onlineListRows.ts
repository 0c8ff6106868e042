/*
 * Flattens the sections of online orders into one array of rows that a single list can show. A
 * heading takes its section's bucket as id, an order its own. The index starts at 0 again under
 * each heading: sections of two and one give heading, 0, 1, heading, 0. Without orders there are
 * no rows.
 */
import type { OnlineOrder } from '@/domain/orders/online/types';
import { buildOnlineOrderSections } from '../online/onlineOrderSections';

type OnlineListRow =
  | { kind: 'header'; id: string; label: string; count: number }
  | { kind: 'order'; id: string; order: OnlineOrder; index: number };

/** The sections one below the other, each under its heading. */
export const onlineListRows = (orders: readonly OnlineOrder[]): OnlineListRow[] =>
  buildOnlineOrderSections(orders).flatMap((section) => [
    { kind: 'header', id: section.bucket, label: section.label, count: section.orders.length },
    ...section.orders.map((order, index) => ({
      kind: 'order' as const,
      id: order.id,
      order,
      index,
    })),
  ]);
