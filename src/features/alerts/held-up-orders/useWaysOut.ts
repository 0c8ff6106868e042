import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { isClosed } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { DiningTable } from '@/domain/room/tables/types';
import { giveUpQueued } from '@/domain/sales/checkout/given-up/giveUpSale';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { getOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import type { UnsentSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import {
  atSameTable,
  atTable,
  onOwnBill,
  served,
  type WayOut,
} from '@/domain/sales/offline-queue/decisions/waysOut';
import type { SaleChange } from '@/domain/sales/offline-queue/storage/syncStore';
import { takeCartToOrder } from '@/features/order-detail/actions/useAddItems';
import { takeCartToTable } from '@/features/tables/table-sheet/takeCartToTable';
import { withdrawTickets } from '@/printing/kitchen-tickets/ticketRecords';
import { useNavigateToSection } from '@/shell/section-navigation/useNavigateToSection';

type Elsewhere = {
  /** Something that is on the menu stands for what they have eaten. */
  bookAsOther: (sale: OfflineSale) => void;
  approve: (sale: OfflineSale) => void;
  /** Goes on once whoever is here may do so. */
  askToDiscard: (sale: OfflineSale, goOn: () => void) => void;
  /** The terminal comes next. */
  onLeave: () => void;
};

/** What somebody can do about an order that doesn't go out by itself. */
export function useWaysOut({ sales, change, retry, discard }: UnsentSales, elsewhere: Elsewhere) {
  const navigateToSection = useNavigateToSection();
  const [leavesTable, setLeavesTable] = useState<OfflineSale | null>(null);
  const { run, isRunning } = useOneAtATime();

  const send = (sale: OfflineSale, changed: SaleChange, done?: string) =>
    void run(async () => {
      const orders = [sale, ...roundsWith(sale, sales)];
      await change(orders, changed);
      const gone =
        orders.length > 1 ? `Los ${orders.length} pedidos ya salieron` : 'El pedido ya salió';
      tellSent(sale, done ?? gone);
    });

  /** Its guests choose again, with all that the terminal offers. */
  async function orderInstead(sale: OfflineSale) {
    if (!(await takeCartToGuests(sale).catch(showErrorToast))) return;
    const discarded = await discard(sale);
    await withdrawTickets(sale.key);
    // What the service has stumbled over, it may have done.
    if (discarded?.stumbles) void giveUpQueued(discarded);
    elsewhere.onLeave();
    navigateToSection('/pos');
  }

  const ways: Record<WayOut, (sale: OfflineSale) => void> = {
    'another dish': (sale) =>
      elsewhere.askToDiscard(sale, () => void run(() => orderInstead(sale))),
    'served as another': elsewhere.bookAsOther,
    'same table': (sale) => send(sale, atSameTable),
    'another table': setLeavesTable,
    'own bill': (sale) => send(sale, onOwnBill, 'El pedido ya salió: se cobra desde Pedidos'),
    served: (sale) => send(sale, served(onOwnBill), 'Quedó por cobrar en Pedidos'),
    approve: elsewhere.approve,
    again: (sale) => void run(() => retry([sale])),
  };
  return {
    take: (way: WayOut, sale: OfflineSale) => ways[way](sale),
    isAtWork: isRunning,
    leavesTable,
    stay: () => setLeavesTable(null),
    moveTo(table: DiningTable) {
      setLeavesTable(null);
      if (leavesTable) send(leavesTable, atTable(table));
    },
  };
}

/** A phone that was away for longer may name the account of earlier guests for those who came after them. */
const ONE_PARTY_MS = 30 * 60_000;

/** What the same guests ordered at that account: nobody is asked twice where they sit. */
const roundsWith = (sale: OfflineSale, sales: readonly OfflineSale[]) =>
  sales.filter(
    ({ key, obstacle, table, accountIds, createdAt }) =>
      key !== sale.key &&
      obstacle === 'account' &&
      obstacle === sale.obstacle &&
      table === sale.table &&
      Math.abs(Date.parse(createdAt) - Date.parse(sale.createdAt)) <= ONE_PARTY_MS &&
      accountIds.some((id) => sale.accountIds.includes(id)),
  );

/** To their account, or to their table where they have none. Answers whether the cart is theirs now. */
async function takeCartToGuests({ accountIds, tableId, table = '' }: OfflineSale) {
  const accounts = await Promise.all(accountIds.map((id) => fetchOrderById(id)));
  const account = accounts.find(({ status }) => !isClosed(status));
  if (account) return takeCartToOrder(account);
  return !tableId || takeCartToTable({ id: tableId, code: table }, undefined, () => true);
}

function tellSent(sale: OfflineSale, done: string) {
  const left = getOfflineSales().find(({ key }) => key === sale.key);
  // Its card tells what keeps it now.
  if (left?.isHeldUp) return;
  addToast({
    title: left ? 'El pedido sale cuando vuelva la conexión' : done,
    color: left ? 'info' : 'success',
  });
}
