import { asSetNow, serviceNow } from '@/core/dates/serviceClock';
import { ALREADY_SERVED, isServed, withoutServed } from '@/domain/orders/alreadyServed';
import { besideDishes, withOrderNote } from '@/domain/orders/dishWishes';
import { LATE_MS, withOfflineMark } from '@/domain/orders/offlineMark';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import type { QueuedSale } from '../storage/queuedSale';
import { readPaperRecord } from './paperRecord';

/**
 * An account that an order joins may keep no other note than its own: each dish tells what was said of all. Where the
 * service makes another order of it, its own note tells that to later rounds, too. What was served already is said of
 * the dishes alone: whatever is added has to be cooked.
 */
export function withNotesOnDishes(order: CreatePosOrderDto): CreatePosOrderDto {
  const { notes, ...others } = order;
  const wasEaten = isServed({ notes });
  if (!notes || !(wasEaten || order.joinExisting)) return order;
  const said = wasEaten ? ALREADY_SERVED : notes;
  const items = order.items.map((item) => withOrderNote(item, said));
  return { ...others, notes: besideDishes(withoutServed(notes)), items };
}

/** Its order as the kitchen's screens have to show it: what is on paper there must not be cooked twice. */
export async function tellCooks({
  id,
  order,
  kitchenTicket,
  createdAt,
}: QueuedSale): Promise<CreatePosOrderDto | undefined> {
  if (!order) return order;
  // Without a ticket nobody cooks it any more, and its note still tells when it was sold.
  const { dishes } = kitchenTicket ?? {};
  const soldAt = asSetNow(dishes?.createdAt ?? createdAt);
  const onPaper = await readPaperRecord(id);
  const isLate = serviceNow() - Date.parse(soldAt) > LATE_MS;
  const items = order.items.map((item, place) => {
    const isOnPaper = onPaper.has(dishes?.items[place]?.id ?? '');
    return isOnPaper || isLate
      ? { ...item, notes: withOfflineMark(item.notes, { soldAt, isOnPaper }) }
      : item;
  });
  return { ...order, items };
}
