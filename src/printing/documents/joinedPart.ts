import { withOrderNote } from '@/domain/orders/dishWishes';
import { type PrintedDish, type PrintedOrder, printedOrder } from '@/domain/orders/printedOrder';

/** What was added to an order, with the order's own number and code, and what was noted on either. */
export const joinedPart = (added: PrintedOrder, order: PrintedOrder): PrintedOrder =>
  printedOrder(
    {
      id: order.id,
      status: added.status,
      channel: added.channel,
      orderNumber: order.orderNumber,
      orderName: added.orderName,
      qrToken: order.qrToken,
      diningMode: added.diningMode,
      tableId: added.tableId,
      deliveryAddress: added.deliveryAddress,
      notes: withOrderNote({ notes: added.notes }, order.notes).notes ?? null,
    },
    { ...added, items: added.items.map((dish) => withCooks(dish, order)) },
  );

/** A cart doesn't know who makes its dishes. The menu of this device may, but hears later who does by now. */
function withCooks(dish: PrintedDish, { items }: PrintedOrder): PrintedDish {
  const booked = items.findLast(({ productId }) => productId && productId === dish.productId);
  if (dish.printStation || !booked?.printStation) return dish;
  const { printStation, ticketPriority } = booked;
  return { ...dish, printStation, ticketPriority };
}

/** Whether the order holds more than what was just sent: then the kitchen has heard of the rest. */
export const hasJoined = (added: PrintedOrder, order: PrintedOrder) =>
  countDishes(order) > countDishes(added);

const countDishes = ({ items }: PrintedOrder) =>
  items.reduce((sum, { quantity }) => sum + quantity, 0);
