import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import type { DiningMode } from './labels/diningModeLabels';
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

export const searchOrders = (filters: OrderFilters, signal?: AbortSignal) =>
  apiClient
    .get('pos-orders', { searchParams: knownFilters(filters), signal })
    .json<PagedList<PosOrder>>();

export const fetchOrderById = (id: string, signal?: AbortSignal) =>
  apiClient.get(orderPath(id), { signal }).json<PosOrder>();

export const fetchPickupOrderByToken = (token: string) =>
  apiClient.get(`pos-orders/by-token/${encodeURIComponent(token)}`).json<PosOrder>();

export const quoteOrderPromotions = (body: PromotionQuoteRequest) =>
  apiClient.post('pos-orders/quote-promotions', { json: body }).json<PromotionQuote>();

export const applyOrderPromotions = (id: string) =>
  apiClient.post(orderPath(id, 'apply-promotions')).json<PosOrder>();

export const applyOrderCode = (id: string, code: string) =>
  apiClient.post(orderPath(id, 'apply-code'), { json: { code } }).json<PosOrder>();

export const createPickupOrder = (body: CreatePosOrderDto, headers?: Record<string, string>) =>
  apiClient.post('pos-orders/pickup', { json: body, headers }).json<PosOrder>();

export const createDeliveryOrder = (body: CreatePosOrderDto, headers?: Record<string, string>) =>
  apiClient.post('pos-orders/delivery', { json: body, headers }).json<PosOrder>();

function knownFilters(filters: OrderFilters) {
  const filled = FILTER_NAMES.filter((name) => filters[name] !== '');
  return Object.fromEntries(filled.map((name) => [name, filters[name]]));
}
