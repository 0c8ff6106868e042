import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal } from './accountTotal';
import { mainTableOf } from './joinedTables';
import { useOpenOrdersByTable, useTables } from './tableQueries';

/** What the other orders at an order's table still owe: guests who pay one bill may leave the others open. */
export function useOthersDue(order: Pick<PosOrder, 'id' | 'tableId'> | undefined): number {
  const tableId = order?.tableId;
  const { data: tables } = useTables(Boolean(tableId));
  const { byTableList } = useOpenOrdersByTable({ enabled: Boolean(tableId) });
  if (!order || !tableId) return 0;
  const atTable = byTableList.get(mainTableOf(tables)(tableId)) ?? [];
  return computeAccountTotal(atTable.filter(({ id }) => id !== order.id));
}
