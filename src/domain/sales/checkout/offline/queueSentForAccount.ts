import { mapDraftItem } from '@/domain/orders/orderItems';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { dishesOfCart } from '../../cart/dishesOfCart';
import { linesSent, unitsOf } from '../../cart/linesLeft';
import { handOnUnsent } from '../../offline-queue/kitchen/handOnTicket';
import { enqueueOfflineOpenTab } from '../../offline-queue/storage/saleWrites';
import { shownCart } from '../../offline-queue/storage/shownCart';
import { getSyncStore } from '../../offline-queue/storage/syncStore';
import { RestInCart } from '../earlier-attempts/refuseIfQueued';
import { takeOut } from '../earlier-attempts/takeOut';
import { joinedAccountName, warnOfJoined } from '../given-up/joinedAccount';
import { earlierSales, forgetEarlier } from '../sale-record/currentSale';
import type { SaleProgress } from '../sale-record/types';

/**
 * Only for `joinsOpenOrders`: some of the cart was sent for the account of its table, and nobody answered. The queue
 * sends that again as it was, and the service knows whether the account has it. In one order with the rest, its guests
 * would owe it twice.
 */
export async function queueSentForAccount(sale: SaleProgress, order: CreatePosOrderDto) {
  const cart = useActiveOrderStore.getState();
  for (const earlier of earlierSales(sale)) {
    const { cartId: offlineId, accountAt, orderId, lines } = earlier;
    const items = linesSent(cart.items, lines);
    const isForSame = accountAt !== null && accountAt.tableId === order.tableId;
    if (!isForSame || orderId !== null || items.length === 0) continue;
    const { tableLabel } = accountAt;
    const createdAt = new Date(accountAt.since).toISOString();
    const dishes = { ...dishesOfCart(cart, items, offlineId), createdAt };
    await enqueueOfflineOpenTab(getSyncStore(), {
      createDto: { ...order, offlineId, items: items.map(mapDraftItem) },
      offlineId,
      discount: null,
      kitchenTicket: { dishes, tableLabel, sentAt: createdAt },
      shown: shownCart({ ...cart, items }, order.locationId ?? ''),
      seat: { isTaken: true, accountIds: [] },
    });
    void handOnUnsent({ dishes, tableLabel });
    if (unitsOf(items) < unitsOf(lines)) warnOfJoined(earlier);
    const account = joinedAccountName(earlier);
    forgetEarlier(earlier);
    throw new RestInCart(
      `Lo que enviaste para ${account} quedó guardado y se sube solo.${takeOut(earlier)}`,
    );
  }
}
