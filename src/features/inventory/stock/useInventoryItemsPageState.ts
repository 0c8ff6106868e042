import { useState } from 'react';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import {
  useAllInventoryItems,
  useInventoryItems,
  useInventoryItemsSummary,
} from '@/domain/stock/inventory/inventoryQueries';
import { sortByStockUrgency, stockHealth } from '@/domain/stock/inventory/stockHealth';
import { LIST_PAGE_LIMIT, listSummary } from '@/ui';
import { stockAlerts } from './stockAlerts';

const TYPING_PAUSE_MS = 300;

export function useInventoryItemsPageState() {
  const [search, setSearch] = useState('');
  const [isOnlyLow, setOnlyLow] = useState(false);
  const text = useDebouncedQuery(search.trim(), TYPING_PAUSE_MS);
  const filters = text ? { search: text } : {};
  const page = useInventoryItems({ ...filters, limit: LIST_PAGE_LIMIT }, !isOnlyLow);
  // What runs low may stand on any page.
  const whole = useAllInventoryItems(filters, isOnlyLow);
  const totals = useInventoryItemsSummary();
  const total = isOnlyLow ? whole.data?.total : page.data?.meta.total;
  const items = (isOnlyLow ? whole.data?.items : page.data?.items) ?? [];
  const shown = isOnlyLow ? items.filter((item) => stockHealth(item).level !== 'ok') : items;
  return {
    query: isOnlyLow ? whole : page,
    items: sortByStockUrgency(shown),
    totals: totals.data,
    summary: [listSummary(shown.length, total, 'ítems', 'ítem'), stockAlerts(items)]
      .filter(Boolean)
      .join(' · '),
    search,
    setSearch,
    isOnlyLow,
    toggleLow: () => setOnlyLow(!isOnlyLow),
  };
}
