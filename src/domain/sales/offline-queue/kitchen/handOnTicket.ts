import { courierTripOf } from '@/domain/orders/couriers/courierTripOf';
import { IN_KITCHEN } from '@/domain/orders/orderActions';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import {
  type KitchenTicket,
  type QueuedSale,
  type UnansweredRound,
  unansweredRound,
} from '../storage/queuedSale';
import { readPaperRecord } from './paperRecord';

type Handed = KitchenTicket &
  Pick<QueuedSale, 'id' | 'tenantId' | 'branchId' | 'createdAt'> & {
    round?: UnansweredRound;
    /** An account of others has its dishes. */
    isJoined?: boolean;
    /** The kitchen may have them from a colleague. */
    repeated?: 'perhaps';
    /** Another ticket names its dishes, too, and the service must not print them. */
    isDouble?: true;
  };

/** `orderId` is null for what the service doesn't have yet. */
type HandOn = (ticket: Handed, orderId: string | null) => Promise<unknown>;

let handOn: HandOn = async () => undefined;

/** For start-up: from now on, whoever prints hears of each sale that the server has got. */
export const setTicketHandOn = (next: HandOn) => {
  handOn = next;
};

/** Resolves once the device knows what it owes the kitchen. Whatever goes wrong, the money goes on. */
export async function handOnTicket(sale: QueuedSale, orderId: string): Promise<void> {
  // What people have sent on since is news again.
  const { id, tenantId, branchId, sentOnAt, kitchenTicket, isJoined } = sale;
  if (!kitchenTicket) return;
  const ticket = {
    tenantId,
    branchId,
    createdAt: sentOnAt ?? sale.createdAt,
    ...kitchenTicket,
    id: kitchenTicket.id ?? id,
    round: unansweredRound(sale.seat),
    isJoined,
    // The service has had it for a while, and nobody finds it there: the kitchen may have cooked it.
    ...(orderId === sale.order?.offlineId && { repeated: 'perhaps' as const }),
  };
  const onPaper = await readPaperRecord(id).catch(() => new Set());
  const isOut = (dish: { id?: string }) => onPaper.has(dish.id ?? '');
  const printed = ticket.dishes.items.filter(isOut);
  if (isJoined && printed.length > 0) {
    const { dishes, createdAt, sentAt = createdAt } = ticket;
    const double = { id: `${ticket.id}/joined`, createdAt, isJoined, sentAt };
    await takeBack({ ...double, dishes: { ...dishes, items: printed } }, orderId);
  }
  if (kitchenTicket.id) {
    // The first one may have named these dishes, too.
    const items = ticket.dishes.items.filter((dish) => !isOut(dish));
    if (items.length === 0) return;
    ticket.dishes = { ...ticket.dishes, items };
  }
  await handOn(ticket, orderId).catch(() => undefined);
}

/** For dishes that an account has, and that leave the cart without being saved: `dishes` names their cart. */
export function handOnLeft(
  ticket: KitchenTicket & Pick<Handed, 'repeated' | 'isJoined'>,
  orderId: string,
) {
  const { offlineId, createdAt } = ticket.dishes;
  const handed = { ...ticket, id: offlineId ?? orderId, createdAt };
  return handOn(handed, orderId).catch(() => undefined);
}

/** For what the device keeps for the queue without a press of its own. Where nobody can print it, it comes with the upload. */
export function handOnUnsent(ticket: KitchenTicket) {
  const { id, offlineId, createdAt } = ticket.dishes;
  return handOn({ ...ticket, id: offlineId ?? id, createdAt }, null).catch(() => undefined);
}

/** For dishes that were added to the order of a sale: its ticket names them with the others. */
export function dropRoundOf(dishes: PrintedOrder, orderId: string) {
  const { offlineId, createdAt } = dishes;
  return takeBack({ id: `${offlineId}/added`, createdAt, dishes }, orderId);
}

/** For dishes that are on paper, or will be: the service may queue them, too, as soon as it has them. */
function takeBack(ticket: Omit<Handed, 'tableLabel'>, orderId: string) {
  const double = { ...ticket, tableLabel: null, round: { accountId: orderId } };
  return handOn({ ...double, isDouble: true }, orderId).catch(() => undefined);
}

/** For a sale whose cart no longer tells of it: only a charge that ends there does so by itself. */
export async function handOnOrder(
  order: PrintedOrder & Pick<PosOrder, 'locationId' | 'status' | 'diningMode'>,
  id: string,
): Promise<unknown> {
  const { locationId: branchId, createdAt, status } = order;
  const isBegun = IN_KITCHEN.includes(status) || (await courierTripOf(order)) !== null;
  const ticket = { id, branchId, createdAt, ...(isBegun && { repeated: 'perhaps' as const }) };
  return handOn({ ...ticket, dishes: order, tableLabel: null }, order.id).catch(() => undefined);
}
