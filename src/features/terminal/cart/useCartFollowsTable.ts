import { useEffect, useEffectEvent } from 'react';
import { addToast } from '@/core/notices/addToast';
import { mainTableOf } from '@/domain/room/tables/joinedTables';
import { useTables } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/**
 * When a colleague joins the cart's table to another one, its guests sit at that one. A table that was
 * deleted, or went to another branch, serves nobody.
 */
export function useCartFollowsTable() {
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  const isNamed = useActiveOrderStore((cart) => cart.place.tableLabel !== null);
  const setTable = useActiveOrderStore((cart) => cart.setTable);
  const isRound = useActiveOrderStore((cart) => cart.attachedOrder !== null);
  // The ticket of a round names the table of its order.
  const { data: tables } = useTables(tableId !== null || isRound);
  const mainId = tableId && mainTableOf(tables)(tableId);
  const mainCode = tables?.find(({ id }) => id === mainId)?.code;
  useEffect(() => {
    if (mainCode && (mainId !== tableId || !isNamed)) setTable(mainId, mainCode);
  }, [mainId, mainCode, tableId, isNamed, setTable]);

  const isGone = tableId !== null && tables !== undefined && mainCode === undefined;
  const leave = useEffectEvent(() => {
    addToast({
      title: `La mesa ${useActiveOrderStore.getState().place.tableLabel ?? ''} ya no está en el salón`,
      description: 'Los productos siguen en el carrito: elegí otra mesa si hace falta.',
      color: 'warning',
    });
    setTable(null);
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);
}
