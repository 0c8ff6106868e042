/*
 * Turns permission keys into what a client can show: an id, a module, a scope and a description in
 * Spanish. The module comes from the start of the key, and the scope from a fixed set of keys. Ids
 * are worked out from the key and stored nowhere here, so the way back from an id is a search
 * through all permissions.
 */
import { permissionLabel } from '@/core/permissions/permissionDictionary';
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import { idOf } from '../engine/ids';

/**
 * The text is part of what the id is made from: another wording here would give other ids.
 */
export const permissionId = (key: PermissionKey): string => idOf(`permission ${key}`);

type Place = readonly [prefix: string, module: string, subapp?: string];

/** The first prefix that fits decides. */
const PLACES: readonly Place[] = [
  ['POS_OPEN_SESSION', 'POS', 'Caja'],
  ['POS_CLOSE_SESSION', 'POS', 'Caja'],
  ['POS_CASH_', 'POS', 'Caja'],
  ['POS_VIEW_ALL_SESSIONS', 'POS', 'Caja'],
  ['POS_', 'POS'],
  ['TABLE_SERVICE_', 'POS', 'Mesas'],
  ['KDS_', 'KDS'],
  ['SUPPLIER_', 'INVENTORY', 'Compras'],
  ['PURCHASE_ORDER_', 'INVENTORY', 'Compras'],
  ['INVENTORY_', 'INVENTORY'],
  ['DEMAND_FORECAST_', 'DEMAND_FORECAST'],
  ['CATALOG_', 'CATALOG'],
  ['CUSTOMERS_', 'CRM'],
  ['ONLINE_', 'COMMERCE'],
  ['DELIVERY_', 'DELIVERY'],
  ['WEBSITE_', 'WEBSITE'],
  ['RESERVATION_', 'RESERVATIONS'],
  ['LOYALTY_', 'LOYALTY'],
  ['GIFT_CARD_', 'GIFT_CARD'],
  ['REPORTS_', 'REPORTS'],
  ['DASHBOARD_', 'REPORTS'],
  ['BANK_RECONCILIATION_', 'BANK_RECONCILIATION'],
  ['DTE_', 'DTE'],
  ['USERS_', 'USERS'],
  ['ROLES_', 'ROLES'],
  ['INVITATIONS_', 'TEAM'],
  ['BRANCH_', 'BRANCH'],
  ['STAFF_SHIFT_', 'STAFF_SHIFT'],
  ['SETTINGS_PAYMENT_METHODS_', 'SETTINGS', 'Métodos de pago'],
  ['SETTINGS_PRINTERS_', 'SETTINGS', 'Impresoras'],
  ['SETTINGS_', 'SETTINGS'],
  ['SUPER_ADMIN_', 'SUPER_ADMIN'],
];

/** Can't be limited to one branch. */
const FOR_ALL_BRANCHES: ReadonlySet<PermissionKey> = new Set([
  'ROLES_MANAGE',
  'ROLES_ASSIGN_PERMISSIONS',
  'BRANCH_CREATE',
  'BRANCH_DELETE',
  'CUSTOMERS_EXPORT',
  'SETTINGS_GENERAL_EDIT',
  'SETTINGS_INTEGRATIONS_MANAGE',
  'SUPER_ADMIN_TENANT_INVITE',
  'SUPER_ADMIN_TENANT_DELETE',
  'SUPER_ADMIN_AUDIT_VIEW',
  'SUPER_ADMIN_PRESET_MODERATE',
]);

export const isForAllBranches = (key: PermissionKey): boolean => FOR_ALL_BRANCHES.has(key);

export function permissionView(key: PermissionKey) {
  // Longer prefixes have to stand before the shorter ones they begin with. SETTINGS_GENERAL_EDIT
  // fits neither of the longer SETTINGS_ rows and falls to the plain one, without a subapp. A key
  // that fits no row gets GENERAL.
  const [, module = 'GENERAL', subapp] = PLACES.find(([prefix]) => key.startsWith(prefix)) ?? [];
  // Without a subapp the field is left out altogether, not sent as undefined.
  return {
    id: permissionId(key),
    key,
    module,
    ...(subapp && { subapp }),
    scope: isForAllBranches(key) ? 'TENANT_ONLY' : 'BRANCH_SCOPED',
    description: `Permite ${permissionLabel({ key }).toLowerCase()}`,
  };
}

/**
 * Works out the id of one key after another until one matches, so it relies on idOf giving the
 * same id for the same text. An unknown id gives undefined, which the caller has to handle.
 */
export const permissionWithId = (id: string): PermissionKey | undefined =>
  Object.values(PERMISSIONS).find((key) => permissionId(key) === id);
