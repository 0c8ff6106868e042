import { serviceNow } from '@/core/dates/serviceClock';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { ALREADY_SERVED } from '@/domain/orders/alreadyServed';
import { withOrderNote } from '@/domain/orders/dishWishes';
import { FRESH, type Obstacle, type QueuedSale, toldPricesOf } from '../storage/queuedSale';
import type { SaleChange } from '../storage/syncStore';

/** What people can say about an order that is left to them. Cancelling it is always one more. */
export type WayOut =
  /** Its guests choose something else at the terminal. */
  | 'another dish'
  /** They have eaten it, and something that is on the menu stands for it on their bill. */
  | 'served as another'
  /** They still sit where they ordered. */
  | 'same table'
  | 'another table'
  | 'own bill'
  /** Its guests have eaten it: it goes on a bill, and nobody has to cook it any more. */
  | 'served'
  /** By a manager. */
  | 'approve'
  /** Its cause is gone. */
  | 'again';

const BY_OBSTACLE: Partial<Record<Obstacle, readonly WayOut[]>> = {
  dish: ['another dish', 'served as another', 'again'],
  account: ['same table', 'another table', 'own bill'],
  day: ['served', 'another table'],
  price: ['approve', 'again'],
};

export const waysOutOf = (obstacle: Obstacle | undefined): readonly WayOut[] =>
  (obstacle && BY_OBSTACLE[obstacle]) ?? ['again'];

/** From now on its guests are known to be where it says. */
const sentOn = (sale: QueuedSale): QueuedSale => ({
  ...sale,
  ...FRESH,
  sentOnAt: new Date(serviceNow()).toISOString(),
  kitchenTicket: ticketToday(sale),
});

/** What the kitchen was to make yesterday, it has forgotten, and needs a ticket of its own for. */
function ticketToday({ obstacle, order, kitchenTicket }: QueuedSale) {
  if (obstacle !== 'day' || !order || !kitchenTicket) return kitchenTicket;
  const { dishes } = kitchenTicket;
  return {
    ...kitchenTicket,
    id: derivePaymentOfflineId(order.offlineId, 'another day'),
    dishes: {
      ...dishes,
      createdAt: new Date(serviceNow()).toISOString(),
      // Whatever came out then says nothing of them.
      items: dishes.items.map((dish) => ({ ...dish, id: `${dish.id}-again` })),
    },
  };
}

/** It joins the account that is open there, or opens one. */
export const atTable =
  (table: { id: string; code: string }): SaleChange =>
  (sale) => ({
    ...sentOn(sale),
    order: sale.order && { ...sale.order, tableId: table.id, diningMode: 'DINE_IN' },
    shown: { lines: [], ...sale.shown, table: table.code },
    seat: undefined,
  });

export const atSameTable: SaleChange = (sale) => ({ ...sentOn(sale), seat: undefined });

/** Known by the table where it was ordered. */
export const onOwnBill: SaleChange = (sale) => {
  const { order, shown } = sale;
  const orderName = order?.orderName ?? (shown?.table && `Mesa ${shown.table}`);
  return {
    ...sentOn(sale),
    order: order && { ...order, orderName, tableId: undefined, joinExisting: undefined },
    shown: shown && { ...shown, table: undefined },
    seat: undefined,
  };
};

export const served =
  (change: SaleChange): SaleChange =>
  (sale) => {
    const changed = change(sale);
    const order = changed?.order && withOrderNote(changed.order, ALREADY_SERVED);
    const toldPrices = toldPricesOf(sale)?.map(({ productId, productNameSnapshot, lineTotal }) => ({
      productId,
      productNameSnapshot,
      lineTotal,
    }));
    return changed && { ...sentOn(changed), order, kitchenTicket: undefined, toldPrices };
  };
