/*
 * Joins the stock list and the supplier links into one query-like result, whose data is the
 * suggestion after `earlier` has been taken off.
 */
import { useAllInventoryItems } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';
import { useAllProductSupplierLinks } from '@/domain/stock/suppliers/productSupplierQueries';
import { readTogether } from '@/shell/pages/pageQuery';
import { type ReorderItem, suggestReorderOrders } from './suggestReorderOrders';

/** What is low and who sells it, read as one. Nobody orders again what earlier orders bring. */
export function useReorderSuggestion(earlier: readonly PurchaseOrder[], isInView: boolean) {
  const stock = useAllInventoryItems();
  const links = useAllProductSupplierLinks(isInView);
  // Until both lists are there the data stays undefined, so a half-read state never looks like
  // nothing being low.
  const isRead = stock.data && links.data;
  return {
    data:
      isRead &&
      suggestReorderOrders(stock.data.items.filter(isKeptInStock), links.data.items, earlier),
    ...readTogether(stock, links),
  };
}

/**
 * An item without a reorder point has no level to fall below. The text '0' passes.
 */
const isKeptInStock = (item: InventoryItem): item is InventoryItem & ReorderItem =>
  item.isActive && Boolean(item.reorderPoint);
