import { useCurrentUserStore } from '@/core/session/currentUserStore';

/** Whether each branch counts its own stock, variant by variant. Else the business has one for all. */
export const useIsStockPerBranch = () =>
  useCurrentUserStore((state) => state.inventoryMode === 'DISTRIBUTED');
