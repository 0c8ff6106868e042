import { useState } from 'react';
import { serviceNow } from '@/core/dates/serviceClock';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';
import { useAllPurchaseOrders } from '@/domain/stock/purchases/useAllPurchaseOrders';
import { useAllSuppliers } from '@/domain/stock/suppliers/supplierQueries';
import { isOverdue } from './isOverdue';

/** What was ordered before, apart from what should have come long ago. */
export function useEarlierOrders(enabled: boolean) {
  const latest = useAllPurchaseOrders(enabled);
  const suppliers = useAllSuppliers({}, enabled);
  const dayOf = useBusinessDay();
  const [openedAt] = useState(serviceNow);
  const today = dayOf(openedAt);
  const leadDays = new Map(suppliers.data?.items.map((one) => [one.id, one.leadTimeDays]));
  const isLate = (order: PurchaseOrder) =>
    // What comes from far away isn't late because the list that says so could not be read.
    (suppliers.data !== undefined || order.expectedDate != null) &&
    isOverdue(order, { leadDays: leadDays.get(order.supplierId) ?? null, today, dayOf });
  const all = latest.data?.items ?? [];
  return {
    latest,
    suppliers,
    all,
    awaited: all.filter((order) => !isLate(order)),
    overdue: all.filter(isLate),
  };
}
