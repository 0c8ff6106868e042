import { serviceNow } from '@/core/dates/serviceClock';
import { withOfflineMark } from '@/domain/orders/offlineMark';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import type { QueuedSale } from './queuedSale';

/** Sooner than that, it reaches the kitchen like any other. */
const LATE_MS = 60_000;

type PaperRecord = (saleId: string) => Promise<ReadonlySet<string>>;

export let readPaperRecord: PaperRecord = async () => new Set();

/** For start-up: by a sale's id, the dishes whose kitchen ticket is out, by the ids of its cart. */
export const setPaperRecord = (next: PaperRecord) => {
  readPaperRecord = next;
};

/** Whether the kitchen has all of its dishes on paper, though the service has none. */
export async function isOnPaper({
  id,
  kitchenTicket,
}: Pick<QueuedSale, 'id' | 'kitchenTicket'>): Promise<boolean> {
  const dishes = kitchenTicket?.dishes.items ?? [];
  const onPaper = await readPaperRecord(id);
  return dishes.length > 0 && dishes.every((dish) => onPaper.has(dish.id ?? ''));
}

/** Its order as the kitchen's screens have to show it: what is on paper there must not be cooked twice. */
export async function tellCooks({
  id,
  order,
  kitchenTicket,
}: QueuedSale): Promise<CreatePosOrderDto | undefined> {
  if (!order || !kitchenTicket) return order;
  const { createdAt: soldAt, items: dishes } = kitchenTicket.dishes;
  const onPaper = await readPaperRecord(id);
  const isLate = serviceNow() - Date.parse(soldAt) > LATE_MS;
  const items = order.items.map((item, place) => {
    const isOnPaper = onPaper.has(dishes[place]?.id ?? '');
    return isOnPaper || isLate
      ? { ...item, notes: withOfflineMark(item.notes, { soldAt, isOnPaper }) }
      : item;
  });
  return { ...order, items };
}
