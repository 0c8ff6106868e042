/*
 * Holds the status choices of the history and turns the chosen filters into the parameters of an
 * order query. The type of a status is derived from the list of chips, so a new chip extends both
 * at once.
 */
import type { OrderFilters } from '@/domain/orders/ordersApi';

/** In the order of the chips. */
export const ORDER_HISTORY_STATUS_FILTERS = [
  { label: 'Todos', value: '' },
  { label: 'Abiertos', value: 'OPEN' },
  { label: 'Cerrados', value: 'COMPLETED' },
  { label: 'Encargos', value: 'AWAITING_PICKUP' },
  { label: 'Delivery', value: 'AWAITING_DELIVERY' },
  { label: 'Anulados', value: 'VOIDED' },
  { label: 'Cancelados', value: 'CANCELLED' },
] as const;

export type HistoryStatus = (typeof ORDER_HISTORY_STATUS_FILTERS)[number]['value'];

type HistoryFilters = { status: HistoryStatus; search: string; branchId: string | null };

const PAGE_LIMIT = 20;

export function historyParams({ status, search, branchId }: HistoryFilters): OrderFilters {
  // Every screen writes "#4321" and people also "4.321", but the service knows the bare number.
  const wanted = search.replace(/^#\s*/, '').replace(/(?<=\d)\.(?=\d{3})/g, '');
  // Spreading an empty string or null adds nothing, so unset filters leave no key behind. "OPEN"
  // is sent as open: 'true' and not as a status. Of the search text, "#4.321" becomes "4321",
  // while "4.32" keeps its dot, having no three digits after it.
  return {
    limit: PAGE_LIMIT,
    ...(status === 'OPEN' ? { open: 'true' } : status && { status }),
    ...(wanted && { search: wanted }),
    ...(branchId && { locationId: branchId }),
  };
}
