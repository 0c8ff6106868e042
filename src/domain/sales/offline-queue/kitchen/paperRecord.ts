import type { QueuedSale } from '../storage/queuedSale';

type PaperRecord = (saleId: string) => Promise<ReadonlySet<string>>;

let read: PaperRecord = async () => new Set();

/** For start-up: by a sale's id, the dishes whose kitchen ticket is out, by the ids of its cart. */
export const setPaperRecord = (next: PaperRecord) => {
  read = next;
};

export const readPaperRecord: PaperRecord = (saleId) => read(saleId);

/** How much of it the kitchen has on paper, though the service has none. */
export type Paper = 'none' | 'some' | 'all';

export async function paperOf({
  id,
  kitchenTicket,
}: Pick<QueuedSale, 'id' | 'kitchenTicket'>): Promise<Paper> {
  const dishes = kitchenTicket?.dishes.items ?? [];
  const onPaper = await readPaperRecord(id);
  const isOut = (dish: { id?: string }) => onPaper.has(dish.id ?? '');
  if (!dishes.some(isOut)) return 'none';
  return dishes.every(isOut) ? 'all' : 'some';
}
