import { useState } from 'react';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import {
  useAllInventoryItems,
  useInventoryItemsSummary,
} from '@/domain/stock/inventory/inventoryQueries';
import { sortByStockUrgency, stockHealth } from '@/domain/stock/inventory/stockHealth';
import { listSummary } from '@/ui';
import { stockAlerts } from './stockAlerts';

const TYPING_PAUSE_MS = 300;

export function useInventoryItemsPageState() {
  const [search, setSearch] = useState('');
  const [isOnlyLow, setOnlyLow] = useState(false);
  const text = useDebouncedQuery(search.trim(), TYPING_PAUSE_MS);
  // What runs out comes first and is counted, and may stand on any page.
  const filters = text ? { search: text } : {};
  const whole = useAllInventoryItems(filters);
  // Over a slow line a shop's stock takes seconds, and what most people come for is there long before.
  const low = useAllInventoryItems({ ...filters, belowReorderPoint: true }, !whole.data);
  const totals = useInventoryItemsSummary();
  const data = whole.data ?? (low.data?.items.length ? low.data : undefined);
  const { items = [] } = data ?? {};
  const total = whole.data?.total ?? totals.data?.totalItems;
  const shown = isOnlyLow ? items.filter((item) => stockHealth(item).level !== 'ok') : items;
  return {
    query: {
      ...whole,
      data,
      // Below what runs low, people see that the rest is being read, or could not be.
      hasNextPage: !whole.data && !isOnlyLow,
      isFetchingNextPage: whole.isFetching,
      isFetchNextPageError: whole.isError,
      fetchNextPage: whole.refetch,
    },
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
