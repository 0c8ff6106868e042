import { apiClient } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import type { PagedList } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { readCatalogAgain } from '@/core/cache/readCatalogAgain';
import { readStockNow } from '@/core/cache/refresh';
import { extractErrorCode, isExplained } from '@/core/errors/errorMessage';
import { httpStatusOf } from '@/core/errors/httpStatus';
import type { DiningMode } from './labels/diningModeLabels';
import type { Readings } from './online/lookBriefly';
import { countWebPayments, withWebPayment } from './online/paidOnWeb';
import { withShortage } from './shortage';
import { noteStatus } from './statusBefore';
import type { CreatePosOrderDto, PosOrder, PosOrderItemDto, ServerAmount } from './types';

/** The filters that the server knows. Callers may pass more, which stays here. */
const FILTER_NAMES = [
  'page',
  'limit',
  'status',
  'open',
  'sessionId',
  'waiterId',
  'tableId',
  'locationId',
  'channel',
  'dateFrom',
  'dateTo',
  'search',
  'orderNumber',
] as const;

export type OrderFilters = Partial<
  Record<(typeof FILTER_NAMES)[number], string | number | boolean | null>
>;

type Headers = Record<string, string>;

type PromotionQuoteRequest = {
  items: PosOrderItemDto[];
  diningMode: DiningMode;
  couponCode?: string;
};

type PromotionQuote = {
  promotionDiscount: ServerAmount;
  coupon?: { valid: boolean; reason?: string | null } | null;
};

/** Ids also come from links into the app, and must stay one part of the path. */
export const orderPath = (id: string, action?: string) =>
  `pos-orders/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

export async function searchOrders(
  filters: OrderFilters,
  signal?: AbortSignal,
  kind: Readings = filters.tableId ? 'sales' : 'lists',
) {
  const page = await apiClient
    .get('pos-orders', { searchParams: knownFilters(filters), signal })
    .json<PagedList<PosOrder>>();
  page.items.forEach(noteStatus);
  // A table's account is read to charge it, and its guests may have paid on the web since a list told of them.
  return { ...page, items: await countWebPayments(page.items, kind, Boolean(filters.tableId)) };
}

export async function fetchOrderById(id: string, signal?: AbortSignal, headers?: Headers) {
  const order = await apiClient.get(orderPath(id), { signal, headers }).json<PosOrder>();
  noteStatus(order);
  // A print station reads with headers of its own, and charges nobody.
  return headers ? order : countWebPayment(order);
}

/** For whoever is about to take its money. */
export const fetchOrderToPay = (id: string) =>
  apiClient
    .get(orderPath(id))
    .json<PosOrder>()
    .then((order) => countWebPayment(order, 'payments'));

async function countWebPayment(order: PosOrder, kind: Readings = 'sales'): Promise<PosOrder> {
  const [counted = order] = await countWebPayments([order], kind, true);
  return counted;
}

/** Its code may tell no more than how an order stands. */
export async function fetchPickupOrderByToken(token: string): Promise<PosOrder> {
  const path = `pos-orders/by-token/${encodeURIComponent(token)}`;
  const order = await apiClient.get(path).json<PosOrder>();
  return order.items ? countWebPayment(order) : fetchOrderById(order.id);
}

export const quoteOrderPromotions = (body: PromotionQuoteRequest) =>
  apiClient.post('pos-orders/quote-promotions', { json: body }).json<PromotionQuote>();

export const applyOrderPromotions = (id: string) =>
  apiClient.post(orderPath(id, 'apply-promotions')).json<PosOrder>();

export const applyOrderCode = (id: string, code: string) =>
  apiClient.post(orderPath(id, 'apply-code'), { json: { code } }).json<PosOrder>();

/** Refusals that tell of a line. */
const ABOUT_A_LINE = /^(PRODUCT|MODIFIER|BUNDLE|OPEN_PRICE|MEASURE|WEIGHT)_/;

/** Sends lines of a cart. Refused, they are looked at anew: what is sold may have changed since. */
async function sendLines(
  path: string,
  json: object,
  lines: readonly PosOrderItemDto[],
  headers?: Headers,
): Promise<PosOrder> {
  try {
    return withWebPayment(await apiClient.post(path, { json, headers }).json<PosOrder>());
  } catch (error) {
    const isGone = httpStatusOf(error) === 404 && !isExplained(error);
    const code = extractErrorCode(error) ?? '';
    if (isGone || ABOUT_A_LINE.test(code)) readCatalogAgain();
    if (code === 'INSUFFICIENT_STOCK') readStockNow(queryClient);
    if (!isGone) throw await withShortage(error, lines);
    // A size or an option that was deleted: the server says no more than what it can't find.
    const message = error instanceof Error ? error.message : undefined;
    throw new ApiError(404, { status: 404, errorCode: 'ORDER_LINE_GONE', message });
  }
}

export const createOrder = (body: CreatePosOrderDto, headers?: Headers) =>
  sendLines('pos-orders', body, body.items, headers);

export const createPickupOrder = (body: CreatePosOrderDto, headers?: Headers) =>
  sendLines('pos-orders/pickup', body, body.items, headers);

export const createDeliveryOrder = (body: CreatePosOrderDto, headers?: Headers) =>
  sendLines('pos-orders/delivery', body, body.items, headers);

type RoundDto = { addItems: PosOrderItemDto[]; reason?: string };

export const modifyOrder = (id: string, round: RoundDto, headers?: Headers) =>
  sendLines(orderPath(id, 'modify'), round, round.addItems, headers);

function knownFilters(filters: OrderFilters) {
  const filled = FILTER_NAMES.filter((name) => filters[name] !== '');
  return Object.fromEntries(filled.map((name) => [name, filters[name]]));
}
