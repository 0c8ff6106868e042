import { useEffect } from 'react';
import { mainTableOf } from '@/domain/room/tables/joinedTables';
import { useTables } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/** When a colleague joins the cart's table to another one, its guests sit at that one. */
export function useCartFollowsTable() {
  const tableId = useActiveOrderStore((cart) => cart.tableId);
  const setTable = useActiveOrderStore((cart) => cart.setTable);
  const isRound = useActiveOrderStore((cart) => cart.attachedOrder !== null);
  // The ticket of a round names the table of its order.
  const { data: tables } = useTables(tableId !== null || isRound);
  const mainId = tableId && mainTableOf(tables)(tableId);
  const mainCode = tables?.find(({ id }) => id === mainId)?.code;
  useEffect(() => {
    if (mainCode && mainId !== tableId) setTable(mainId, mainCode);
  }, [mainId, mainCode, tableId, setTable]);
}
