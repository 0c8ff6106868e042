import type { PrintedOrder } from '@/domain/orders/printedOrder';

/** What was added to an order, with the order's own number and code, and what was noted on either. */
export const joinedPart = (
  added: PrintedOrder,
  { id, orderNumber = null, qrToken = null, notes }: { id: string } & Partial<PrintedOrder>,
): PrintedOrder => ({
  ...added,
  id,
  orderNumber,
  qrToken,
  notes: [...new Set([notes, added.notes])].filter(Boolean).join(' · ') || null,
});

/** Whether the order holds more than what was just sent: then the kitchen has heard of the rest. */
export const hasJoined = (added: PrintedOrder, order: PrintedOrder) =>
  countDishes(order) > countDishes(added);

const countDishes = ({ items }: PrintedOrder) =>
  items.reduce((sum, { quantity }) => sum + quantity, 0);
