import { asSetNow, serviceNow } from '@/core/dates/serviceClock';
import { ALREADY_SERVED, isServed, withoutServed } from '@/domain/orders/alreadyServed';
import { besideDishes, withOrderNote } from '@/domain/orders/dishWishes';
import { LATE_MS, withOfflineMark } from '@/domain/orders/offlineMark';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { withNotesOnDishes } from '@/domain/orders/withNotesOnDishes';
import type { QueuedSale } from '../storage/queuedSale';
import { readPaperRecord } from './paperRecord';

/** What was served already is said of the dishes alone: whatever is added has to be cooked. */
export function withServedOnDishes(order: CreatePosOrderDto): CreatePosOrderDto {
  if (!isServed(order)) return withNotesOnDishes(order);
  const items = order.items.map((item) => withOrderNote(item, ALREADY_SERVED));
  return { ...order, notes: besideDishes(withoutServed(order.notes)), items };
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
