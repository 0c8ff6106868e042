import { PERMISSIONS, type PermissionKey } from './permissionKeys';

/** Whoever may act in an area may read it. The first prefix that fits decides. */
const IMPLIED_READS: readonly (readonly [prefix: string, implied: PermissionKey])[] = [
  ['SETTINGS_PRINTERS_', PERMISSIONS.SETTINGS_PRINTERS_VIEW],
  ['SETTINGS_PAYMENT_METHODS_', PERMISSIONS.SETTINGS_PAYMENT_METHODS_VIEW],
  ['BANK_RECONCILIATION_', PERMISSIONS.BANK_RECONCILIATION_VIEW],
  ['DEMAND_FORECAST_', PERMISSIONS.DEMAND_FORECAST_VIEW],
  ['PURCHASE_ORDER_', PERMISSIONS.PURCHASE_ORDER_VIEW],
  ['ONLINE_ORDER_', PERMISSIONS.ONLINE_ORDER_VIEW],
  ['RESERVATION_', PERMISSIONS.RESERVATION_VIEW],
  ['INVITATIONS_', PERMISSIONS.INVITATIONS_VIEW],
  ['INVENTORY_', PERMISSIONS.INVENTORY_VIEW],
  ['CUSTOMERS_', PERMISSIONS.CUSTOMERS_VIEW],
  ['SUPPLIER_', PERMISSIONS.SUPPLIER_VIEW],
  ['CATALOG_', PERMISSIONS.CATALOG_VIEW],
  ['LOYALTY_', PERMISSIONS.LOYALTY_VIEW],
  ['WEBSITE_', PERMISSIONS.WEBSITE_VIEW],
  ['BRANCH_', PERMISSIONS.BRANCH_VIEW],
  ['USERS_', PERMISSIONS.USERS_VIEW],
  ['ROLES_', PERMISSIONS.ROLES_VIEW],
  ['KDS_', PERMISSIONS.KDS_VIEW],
];

/** The platform's own administrators read nothing of a business by their keys. */
const EXCLUDED_PREFIX = 'SUPER_ADMIN_';

export function impliedReadPermission(key: string): PermissionKey | undefined {
  if (key.startsWith(EXCLUDED_PREFIX)) return undefined;
  const implied = IMPLIED_READS.find(([prefix]) => key.startsWith(prefix))?.[1];
  return implied === key ? undefined : implied;
}

/** From each view key that is implied but not chosen to the first chosen key that implies it. */
export function impliedReadsFrom(chosen: readonly string[]): Map<PermissionKey, string> {
  const chosenSet = new Set(chosen);
  const reads = new Map<PermissionKey, string>();
  for (const key of chosen) {
    const implied = impliedReadPermission(key);
    if (implied && !chosenSet.has(implied) && !reads.has(implied)) reads.set(implied, key);
  }
  return reads;
}
