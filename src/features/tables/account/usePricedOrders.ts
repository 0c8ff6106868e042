import { useRef } from 'react';
import type { PosOrder } from '@/domain/orders/types';
import { owedOrders } from '@/domain/room/tables/accountTotal';
import { accountState } from '@/domain/room/tables/settleTable';
import type { DiningTable } from '@/domain/room/tables/types';
import { readTableAccount, type TableAccount } from './tableAccount';

/** What a table and those joined to it owe with the promotions in force, which their live list may lack. */
export function usePricedOrders(
  table: DiningTable,
  joined: readonly DiningTable[],
  listed: readonly PosOrder[],
) {
  /** The account as it was when it got them. */
  const priced = useRef<TableAccount>({ orders: [], divided: [] });
  /** The same orders without them. */
  const unpriced = useRef<readonly PosOrder[]>([]);

  return {
    async read() {
      priced.current = await readTableAccount(table, joined, priced.current.orders);
      return priced.current.orders;
    },
    noteUnpriced(orders: readonly PosOrder[]) {
      unpriced.current = orders;
    },
    ordersNow() {
      const isUnpriced = (order: PosOrder) =>
        unpriced.current.some((one) => accountState([one]) === accountState([order]));
      const current = (order: PosOrder) =>
        priced.current.orders.filter(({ id }) => id === order.id);
      return owedOrders(listed).flatMap((order) => (isUnpriced(order) ? current(order) : [order]));
    },
    /** What the table owes besides, as it was read last. */
    divided: () => priced.current.divided,
  };
}
