import { hasAnyPermission } from '@/core/permissions/grants';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/** Any of the permissions will do. */
const CAPS = {
  canSales: ['REPORTS_DAILY'],
  canCash: ['POS_OPEN_SESSION'],
  canOrder: ['POS_CREATE_ORDER'],
  canOnline: ['ONLINE_ORDER_VIEW'],
  canReservations: ['RESERVATION_VIEW'],
  canReceive: ['INVENTORY_ADJUST'],
  canManageCatalog: ['CATALOG_CREATE_PRODUCT'],
  canViewCatalog: ['CATALOG_VIEW'],
  canOpenShifts: ['STAFF_SHIFT_CLOCK', 'STAFF_SHIFT_MANAGE'],
  canEditBranchSettings: ['BRANCH_SETTINGS_EDIT'],
} satisfies Record<string, readonly PermissionKey[]>;

/** What the signed-in person may do in the active branch, as far as the home shows it. */
export type HomeCaps = Record<keyof typeof CAPS, boolean>;

export function useHomeCaps(): HomeCaps {
  const grants = useCurrentUserStore((state) => state.permissions);
  const branchId = useCurrentUserStore((state) => state.activeBranchId);
  return Object.fromEntries(
    Object.entries(CAPS).map(([cap, keys]) => [cap, hasAnyPermission(grants, keys, branchId)]),
  ) as HomeCaps;
}
