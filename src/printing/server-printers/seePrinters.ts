/*
 * Answers whether a user may see printers, from one list of permissions: a hook for components,
 * and a one-time read of the session store that doesn't follow later changes.
 */
import { hasAnyPermission, useCanAny } from '@/core/permissions/grants';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

const SEE_PRINTERS: readonly PermissionKey[] = [
  'SETTINGS_PRINTERS_VIEW',
  'SETTINGS_PRINTERS_CONNECT',
  'POS_CREATE_ORDER',
  'BRANCH_SETTINGS_EDIT',
];

export const useCanSeePrinters = () => useCanAny(SEE_PRINTERS);

export const maySeePrinters = (branchId: string | null) =>
  hasAnyPermission(useCurrentUserStore.getState().permissions, SEE_PRINTERS, branchId);
