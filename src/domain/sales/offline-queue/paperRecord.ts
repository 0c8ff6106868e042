import type { QueuedSale } from './queuedSale';

type PaperRecord = (saleId: string) => Promise<ReadonlySet<string>>;

let read: PaperRecord = async () => new Set();

/** For start-up: by a sale's id, the dishes whose kitchen ticket is out, by the ids of its cart. */
export const setPaperRecord = (next: PaperRecord) => {
  read = next;
};

export const readPaperRecord: PaperRecord = (saleId) => read(saleId);

/** Whether the kitchen has all of its dishes on paper, though the service has none. */
export async function isOnPaper({
  id,
  kitchenTicket,
}: Pick<QueuedSale, 'id' | 'kitchenTicket'>): Promise<boolean> {
  const dishes = kitchenTicket?.dishes.items ?? [];
  const onPaper = await readPaperRecord(id);
  return dishes.length > 0 && dishes.every((dish) => onPaper.has(dish.id ?? ''));
}
