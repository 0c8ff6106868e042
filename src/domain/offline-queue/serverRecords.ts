import type { PagedList } from '@/core/cache/pagedList';
import { nextPage } from '@/domain/orders/pages';
import type { SyncItem, SyncPayload } from './syncItem';

/** Answers the parsed body, and rejects with the API's error. */
export type SendRequest = (endpoint: string, method: string, body?: unknown) => Promise<unknown>;

type ServerRecord = { id: string; offlineId?: string | null };

const PAGE_SIZE = 100;

export function serverIdOf(answer: unknown): string | undefined {
  const id =
    typeof answer === 'object' && answer !== null && 'id' in answer ? answer.id : undefined;
  return typeof id === 'string' && id !== '' ? id : undefined;
}

/** Looks through the orders of its till for one that the server has, but never named. */
export async function findOrderId(request: SendRequest, order: SyncPayload): Promise<string> {
  for (let page: number | undefined = 1; page; ) {
    const query = new URLSearchParams({ page: String(page), limit: String(PAGE_SIZE) });
    for (const filter of ['sessionId', 'locationId']) {
      if (order[filter]) query.set(filter, String(order[filter]));
    }
    const list = (await request(`pos-orders?${query}`, 'GET')) as PagedList<ServerRecord>;
    const id = idWithin(list.items, order.offlineId);
    if (id) return id;
    page = nextPage(list);
  }
  throw new Error('The server does not list the order');
}

export async function findPaymentId(
  request: SendRequest,
  { endpoint, payload }: SyncItem,
): Promise<string> {
  const list = (await request(endpoint, 'GET')) as { items: ServerRecord[] };
  const id = idWithin(list.items, payload.offlineId);
  if (id) return id;
  throw new Error('The server does not list the payment');
}

const idWithin = (records: readonly ServerRecord[], offlineId: string | undefined) =>
  records.find((record) => record.offlineId === offlineId)?.id;
