/*
 * Collects the user's permissions, the way stock is counted and the app colour, and hands them to
 * inventorySectionGroups.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useAppColor } from '@/ui';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { inventorySectionGroups } from './inventorySectionGroups';

export function useInventorySections() {
  const appColor = useAppColor();
  // Hooks have to run in the same order on every render, so each flag is read unconditionally here
  // and combining them, as for transfers, is left to the function.
  const flags = {
    canView: useCan(PERMISSIONS.INVENTORY_VIEW),
    canAdjust: useCan(PERMISSIONS.INVENTORY_ADJUST),
    canTransfer: useCan(PERMISSIONS.INVENTORY_TRANSFER),
    canOrder: useCan(PERMISSIONS.PURCHASE_ORDER_MANAGE),
    canViewSuppliers: useCan(PERMISSIONS.SUPPLIER_VIEW),
    canViewPurchaseOrders: useCan(PERMISSIONS.PURCHASE_ORDER_VIEW),
    canForecast: useCan(PERMISSIONS.DEMAND_FORECAST_VIEW),
    canViewCatalog: useCan(PERMISSIONS.CATALOG_VIEW),
    distributed: useIsStockPerBranch(),
  };
  return inventorySectionGroups(flags, appColor);
}
