import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useLiveRefetch } from '@/domain/live/realtime/useLiveRefetch';
import { mainTableOf } from '@/domain/room/tables/joinedTables';
import { openOrdersQuery, useTables } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/**
 * When a colleague joins the cart's table to another one, its guests sit at that one. Those of a round may have
 * moved, and others sit at their table. A table that was deleted, or went to another branch, serves nobody.
 */
export function useCartFollowsTable() {
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  const tableLabel = useActiveOrderStore((cart) => cart.place.tableLabel);
  const isSent = useActiveOrderStore((cart) => cart.committedOfflineId !== null);
  const setTable = useActiveOrderStore((cart) => cart.setTable);
  const accountId = useActiveOrderStore((cart) => cart.place.accountId);
  const roundId = useActiveOrderStore((cart) => cart.attachedOrder?.id ?? cart.place.accountId);
  // The ticket of a round names the table of its order.
  const { data: tables } = useTables(tableId !== null || roundId !== null);
  const { data: roundTableId } = useQuery({
    ...openOrdersQuery(useCurrentBranchId()),
    ...useLiveRefetch(),
    enabled: roundId !== null,
    select: (orders) => orders.find(({ id }) => id === roundId)?.tableId,
  });
  const chosenId = useActiveOrderStore((cart) => cart.place.chosenId);
  const chosen = tables?.find(({ id }) => id === chosenId);
  const guestsAt = roundTableId ?? chosen?.id ?? tableId;
  const mainId = guestsAt && mainTableOf(tables)(guestsAt);
  const mainCode = tables?.find(({ id }) => id === mainId)?.code;
  // Under another name, a sale that was sent would pass for another one.
  const isNamed = isSent ? tableLabel !== null : tableLabel === mainCode;
  const mayGoBack = roundId === null && guestsAt !== mainId;
  useEffect(() => {
    if (!mainCode || (mainId === tableId && isNamed)) return;
    setTable(mainId, mainCode, accountId);
    if (!mayGoBack) return;
    useActiveOrderStore.setState(({ place }) => ({ place: { ...place, chosenId: guestsAt } }));
  }, [mainId, mainCode, tableId, isNamed, accountId, setTable, mayGoBack, guestsAt]);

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
