import { besideDishes, withOrderNote } from './dishWishes';
import type { CreatePosOrderDto } from './types';

type Noted = Pick<CreatePosOrderDto, 'joinExisting' | 'notes' | 'items'>;

/**
 * An account that an order joins may keep no other note than its own: each dish tells what was said of all. Where the
 * service makes another order of it, its own note tells that to later rounds, too.
 */
export function withNotesOnDishes<Order extends Noted>(order: Order): Order {
  const { joinExisting, notes, items } = order;
  if (!joinExisting || !notes) return order;
  return {
    ...order,
    notes: besideDishes(notes),
    items: items.map((item) => withOrderNote(item, notes)),
  };
}
