/*
 * Finds the server's id of an order or payment, either in the answer to a request or, when that
 * named none, in the server's lists. The searches match by `offlineId`, which the device gave the
 * record. They reject with a 404 `ApiError` when nothing fits, so their callers get an id or an
 * error.
 */
import { ApiError } from '@/core/api/apiError';
import type { PagedList } from '@/core/cache/pagedList';
import { nextPage } from '@/core/cache/pages';
import type { SyncItem, SyncPayload } from './syncItem';

/** Answers the parsed body, and rejects with the API's error. */
export type SendRequest = (endpoint: string, method: string, body?: unknown) => Promise<unknown>;

type ServerRecord = { id: string; offlineId?: string | null };

/**
 * The amount comes as text and is compared as a number: '12.50' equals a queued 12.5.
 */
type ListedPayment = ServerRecord & { paymentMethodId: string; amount: string; status: string };

const PAGE_SIZE = 100;

export function serverIdOf(answer: unknown): string | undefined {
  const id =
    typeof answer === 'object' && answer !== null && 'id' in answer ? answer.id : undefined;
  // An empty id counts as none, so that it can't end up in an endpoint.
  return typeof id === 'string' && id !== '' ? id : undefined;
}

/** Looks through the orders of its till for one that the server has, but never named. */
export async function findOrderId(request: SendRequest, order: SyncPayload): Promise<string> {
  for (let page: number | undefined = 1; page; ) {
    const query = new URLSearchParams({ page: String(page), limit: String(PAGE_SIZE) });
    // A filter that the order lacks is left out, which widens the search instead of asking for
    // 'undefined'.
    for (const filter of ['sessionId', 'locationId']) {
      if (order[filter]) query.set(filter, String(order[filter]));
    }
    const list = (await request(`pos-orders?${query}`, 'GET')) as PagedList<ServerRecord>;
    const id = idWithin(list.items, order.offlineId);
    if (id) return id;
    page = nextPage(list);
  }
  throw new ApiError(404, { message: 'The server does not list the order' });
}

export async function findPaymentId(
  request: SendRequest,
  { endpoint, payload }: SyncItem,
): Promise<string> {
  const { items } = (await request(endpoint, 'GET')) as { items: ListedPayment[] };
  // Where the list leaves out how the devices call them, equal payments stand in for one another.
  const equal = items.filter(
    ({ offlineId, paymentMethodId, amount }) =>
      !offlineId &&
      paymentMethodId === payload.paymentMethodId &&
      Number(amount) === payload.amount,
  );
  const open = equal.find(({ status }) => status !== 'COMPLETED');
  // The payment's own id decides first, then an equal payment that isn't completed, and only then
  // a completed one.
  const id = idWithin(items, payload.offlineId) ?? (open ?? equal[0])?.id;
  if (id) return id;
  throw new ApiError(404, { message: 'The server does not list the payment' });
}

const idWithin = (records: readonly ServerRecord[], offlineId: string | undefined) =>
  records.find((record) => record.offlineId === offlineId)?.id;
