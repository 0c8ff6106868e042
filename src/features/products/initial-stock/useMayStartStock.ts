import { useCanAll } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/** Whether the user may count units from a form: with a stock per branch they are counted there. */
export function useMayStartStock() {
  const isShared = useCurrentUserStore((state) => state.inventoryMode === 'CENTRALIZED');
  const isAllowed = useCanAll([PERMISSIONS.INVENTORY_ITEM_MANAGE, PERMISSIONS.INVENTORY_VIEW]);
  return isShared && isAllowed;
}
