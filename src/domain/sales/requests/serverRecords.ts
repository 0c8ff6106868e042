import { ApiError } from '@/core/api/apiError';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages, nextPage } from '@/core/cache/pages';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { offlineIdOf } from '../payments/ownPayments';
import type { QueuedPayment } from '../payments/types';

/** Answers the parsed body, and rejects with the API's error. */
export type SendRequest = (endpoint: string, method: string, body?: unknown) => Promise<unknown>;

type ServerRecord = { id: string; offlineId?: string | null };

type ListedPayment = ServerRecord & { paymentMethodId: string; amount: string; status: string };

const PAGE_SIZE = 100;

export function serverIdOf(answer: unknown): string | undefined {
  const id =
    typeof answer === 'object' && answer !== null && 'id' in answer ? answer.id : undefined;
  return typeof id === 'string' && id !== '' ? id : undefined;
}

type WantedOrder = {
  /** The cart's commit id. */
  id: string;
  order?: Partial<Pick<CreatePosOrderDto, 'sessionId' | 'locationId'>>;
  /**
   * The tills that it may have been sent from. Left out for an order that the server has for certain,
   * which a colleague may have taken over to any till of the branch.
   */
  tillIds?: readonly string[];
};

/** Looks for an order that the server has, but never named. */
export async function findOrderId(request: SendRequest, { id, order, tillIds }: WantedOrder) {
  const places = tillIds ?? [order?.sessionId, undefined];
  for (const sessionId of new Set(places)) {
    const query = {
      ...(sessionId && { sessionId }),
      ...(order?.locationId && { locationId: order.locationId }),
    };
    const found = await findListed(request, query, id);
    if (found) return found.id;
  }
  throw new ApiError(404, { message: 'The server does not list the order' });
}

/** A whole list, for whoever decides by what isn't there. */
export async function readList<Row extends { id: string }>(
  request: SendRequest,
  path: string,
  filters: Record<string, string> = {},
): Promise<Row[]> {
  const { items } = await collectPages(
    (page, limit) =>
      request(`${path}?${pageQuery(page, limit, filters)}`, 'GET') as Promise<PagedList<Row>>,
  );
  return items;
}

const pageQuery = (page: number, limit: number, filters: Record<string, string>) =>
  new URLSearchParams({ page: String(page), limit: String(limit), ...filters });

async function findListed(request: SendRequest, filters: Record<string, string>, id: string) {
  for (let page: number | undefined = 1; page; ) {
    const path = `pos-orders?${pageQuery(page, PAGE_SIZE, filters)}`;
    const list = (await request(path, 'GET')) as PagedList<ServerRecord>;
    const found = list.items.find(({ offlineId }) => offlineId === id);
    if (found) return found;
    page = nextPage(list);
  }
  return null;
}

/** What the server has of a payment. */
type FoundPayment = {
  id: string;
  isSettled: boolean;
  /** It has this payment's id, and doesn't just look like it. */
  isCertain: boolean;
};

/** What the server has of a payment, if anything. */
export async function findPayment(
  request: SendRequest,
  path: string,
  payment: QueuedPayment,
): Promise<FoundPayment | undefined> {
  const named = await listPayments(request, path);
  const own =
    named.find(({ id }) => id === payment.paymentId) ??
    named.find(({ offlineId }) => offlineId === payment.offlineId);
  // Nobody knows whose these are, so that an equal one may be the one that was sent.
  const equal = named.filter(
    ({ offlineId, paymentMethodId, amount }) =>
      !offlineId &&
      paymentMethodId === payment.paymentMethodId &&
      Number(amount) === payment.amount,
  );
  const found = own ?? equal.find((one) => !isSettled(one)) ?? equal[0];
  return found && { id: found.id, isSettled: isSettled(found), isCertain: found === own };
}

/** What other devices have paid of the order. */
export async function sumPaidElsewhere(request: SendRequest, path: string): Promise<number> {
  const payments = await listPayments(request, path);
  return payments
    .filter((one) => isSettled(one) && !offlineIdOf(one.id))
    .reduce((sum, { amount }) => sum + Number(amount), 0);
}

async function listPayments(request: SendRequest, path: string) {
  const { items } = (await request(path, 'GET')) as { items: ListedPayment[] };
  return items.map((one) => ({ ...one, offlineId: one.offlineId ?? offlineIdOf(one.id) }));
}

/** A refund doesn't undo that it was paid. */
export const isSettled = ({ status }: Pick<ListedPayment, 'status'>) =>
  status === 'COMPLETED' || status.endsWith('REFUNDED');
