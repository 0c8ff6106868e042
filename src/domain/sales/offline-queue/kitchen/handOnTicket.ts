import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import {
  type KitchenTicket,
  type QueuedSale,
  type UnansweredRound,
  unansweredRound,
} from '../storage/queuedSale';
import { readPaperRecord } from './paperRecord';

type HandOn = (
  ticket: KitchenTicket &
    Pick<QueuedSale, 'id' | 'tenantId' | 'branchId' | 'createdAt'> & {
      round?: UnansweredRound;
      /** Another ticket names its dishes, too, and the service must not print them. */
      isDouble?: true;
    },
  orderId: string,
) => Promise<unknown>;

let handOn: HandOn = async () => undefined;

/** For start-up: from now on, whoever prints hears of each sale that the server has got. */
export const setTicketHandOn = (next: HandOn) => {
  handOn = next;
};

/** Resolves once the device knows what it owes the kitchen. Whatever goes wrong, the money goes on. */
export async function handOnTicket(sale: QueuedSale, orderId: string): Promise<void> {
  // What people have sent on since is news again.
  const { id, tenantId, branchId, sentOnAt, kitchenTicket } = sale;
  if (!kitchenTicket) return;
  const ticket = {
    tenantId,
    branchId,
    createdAt: sentOnAt ?? sale.createdAt,
    ...kitchenTicket,
    id: kitchenTicket.id ?? id,
    round: unansweredRound(sale.seat),
  };
  if (kitchenTicket.id) {
    // The first one may have named these dishes, too.
    const onPaper = await readPaperRecord(id).catch(() => new Set());
    const items = ticket.dishes.items.filter((dish) => !onPaper.has(dish.id ?? ''));
    if (items.length === 0) return;
    ticket.dishes = { ...ticket.dishes, items };
  }
  await handOn(ticket, orderId).catch(() => undefined);
}

/** For dishes that an account has, and that leave the cart without being saved: `dishes` names their cart. */
export function handOnJoined(dishes: PrintedOrder, tableLabel: string | null, orderId: string) {
  const { offlineId, createdAt } = dishes;
  const ticket = { id: offlineId ?? orderId, createdAt, dishes, tableLabel };
  return handOn(ticket, orderId).catch(() => undefined);
}

/** For dishes that were added to the order of a sale: its ticket names them with the others. */
export function dropRoundOf(dishes: PrintedOrder, orderId: string) {
  const { offlineId, createdAt } = dishes;
  const ticket = { id: `${offlineId}/added`, createdAt, dishes, tableLabel: null };
  return handOn({ ...ticket, isDouble: true }, orderId).catch(() => undefined);
}

/** For a sale whose cart no longer tells of it: only a charge that ends there does so by itself. */
export function handOnPaid(order: PosOrder, id: string): Promise<unknown> {
  const { locationId: branchId, createdAt } = order;
  const ticket = { id, branchId, createdAt };
  return handOn({ ...ticket, dishes: order, tableLabel: null }, order.id).catch(() => undefined);
}
