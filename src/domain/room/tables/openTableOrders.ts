import type { PagedList } from '@/core/cache/pagedList';
import type { Readings } from '@/domain/orders/online/lookBriefly';
import { searchOrders } from '@/domain/orders/ordersApi';
import type { OrderStatus, PosOrder } from '@/domain/orders/types';
import type { DiningTable, OpenOrdersByTable } from './types';

const PAGE_SIZE = 100;

const UNVERIFIED =
  'No se pudo verificar la cuenta completa de las mesas. Actualiza para reintentar.';
const CHANGED = 'Las cuentas cambiaron durante la consulta. Actualiza para verlas completas.';
const INCOMPLETE = 'La consulta de mesas está incompleta. Actualiza para reintentar.';

/** Everything else keeps an order open at its table, also a status that this app doesn't know: its guests owe it. */
const NOT_AT_TABLE: readonly OrderStatus[] = [
  'AWAITING_PICKUP',
  'AWAITING_DELIVERY',
  'COMPLETED',
  'CANCELLED',
  'VOIDED',
  'REFUNDED',
];

/**
 * All of them or none: with an order missing, an occupied table would look free, and its guests would
 * pay too little.
 */
export async function loadOpenTableOrders(
  loadPage: (page: number) => Promise<PagedList<PosOrder>>,
): Promise<PosOrder[]> {
  const first = await loadPage(1);
  const { total, limit, totalPages, page } = first.meta;
  const areCounts = Number.isInteger(total) && total >= 0 && Number.isInteger(limit) && limit >= 1;
  const pageCount = Math.ceil(total / limit);
  if (!areCounts || totalPages !== pageCount || page !== 1) throw new Error(UNVERIFIED);

  // Together: the longer it takes, the more often a busy evening changes the list meanwhile.
  const later = Array.from({ length: pageCount - 1 }, (_, index) => loadPage(index + 2));
  const orders = [...first.items];
  for (const [index, { items, meta }] of (await Promise.all(later)).entries()) {
    const isSameList =
      meta.total === total && meta.limit === limit && meta.totalPages === totalPages;
    if (!isSameList || meta.page !== index + 2) throw new Error(CHANGED);
    orders.push(...items);
  }

  const ids = new Set(orders.map(({ id }) => id));
  if (orders.length !== total || ids.size !== total) throw new Error(INCOMPLETE);
  return orders;
}

/** What is open at one table at this moment. */
export const loadOpenOrdersAt = (
  { id, locationId }: Pick<DiningTable, 'id' | 'locationId'>,
  kind?: Readings,
) =>
  loadOpenTableOrders((page) => {
    const filters = { tableId: id, locationId, open: true, limit: PAGE_SIZE, page };
    return searchOrders(filters, undefined, kind);
  });

/** `tableOf` answers the table under which the orders of another one count. */
export function groupByTable(
  orders: readonly PosOrder[] = [],
  tableOf = (tableId: string) => tableId,
): OpenOrdersByTable {
  const byTableList = new Map<string, PosOrder[]>();
  const byTable = new Map<string, PosOrder>();
  for (const order of [...orders].sort(byAge)) {
    if (!order.tableId || NOT_AT_TABLE.includes(order.status)) continue;
    const tableId = tableOf(order.tableId);
    byTableList.set(tableId, [...(byTableList.get(tableId) ?? []), order]);
    byTable.set(tableId, order);
  }
  return { byTableList, byTable };
}

function byAge(a: PosOrder, b: PosOrder) {
  if (a.createdAt === b.createdAt) return 0;
  return a.createdAt < b.createdAt ? -1 : 1;
}
