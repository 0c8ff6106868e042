/*
 * Builds the permission maps of the demo's roles, from permission key to scope. One helper grants
 * keys for the whole tenant with an empty branch list, the other ties them to given branches. The
 * owner's and the platform's maps are constants made once at load, while the staff maps are
 * functions that need the branches first.
 */
import { type GrantMap, PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';

/**
 * Read from PERMISSIONS itself, so a key added there reaches the owner, or the platform if it has
 * the prefix, with no change here.
 */
const everyKey = Object.values(PERMISSIONS);

const everywhere = (keys: readonly PermissionKey[]): GrantMap =>
  Object.fromEntries(keys.map((key) => [key, { scope: 'TENANT_ONLY', branchIds: [] }]));

/**
 * The entries of one map hold the same branchIds array, so changing it through one key changes it
 * for the others.
 */
const inBranches = (branchIds: string[], keys: readonly PermissionKey[]): GrantMap =>
  Object.fromEntries(keys.map((key) => [key, { scope: 'BRANCH_SCOPED', branchIds }]));

/**
 * The complement of platformGrants: no key is in both, and together they cover the full list.
 */
export const ownerGrants = everywhere(everyKey.filter((key) => !key.startsWith('SUPER_ADMIN_')));

export const platformGrants = everywhere(everyKey.filter((key) => key.startsWith('SUPER_ADMIN_')));

/**
 * managerGrants spreads this map, so a key added here reaches managers too.
 */
export const cashierGrants = (branchIds: string[]): GrantMap =>
  inBranches(branchIds, [
    'POS_OPEN_SESSION',
    'POS_CLOSE_SESSION',
    'POS_CREATE_ORDER',
    'POS_APPLY_DISCOUNT',
    'POS_REPRINT_RECEIPT',
    'POS_REPRINT_KITCHEN_TICKET',
    'POS_CASH_IN',
    'POS_VIEW_HISTORY',
    'TABLE_SERVICE_ATTEND',
    'CATALOG_VIEW',
    'BRANCH_VIEW',
    'ONLINE_ORDER_VIEW',
    'ONLINE_ORDER_VALIDATE',
    'ONLINE_ORDER_REJECT',
    'ONLINE_ORDER_APPROVE',
    'SETTINGS_PAYMENT_METHODS_VIEW',
    'SETTINGS_PRINTERS_VIEW',
    'SETTINGS_PRINTERS_CONNECT',
    'DTE_ISSUE',
    'DTE_REPRINT',
    'RESERVATION_VIEW',
    'CUSTOMERS_VIEW',
    'LOYALTY_VIEW',
    'LOYALTY_REDEEM',
    'GIFT_CARD_REDEEM',
    'STAFF_SHIFT_CLOCK',
  ]);

/** Runs the branch and approves most of what others may not do, though no prices by hand. */
export const managerGrants = (branchIds: string[]): GrantMap => ({
  ...cashierGrants(branchIds),
  ...inBranches(branchIds, [
    'POS_VOID_ORDER',
    'POS_REFUND',
    'POS_VIEW_REFUNDS',
    'POS_APPLY_LARGE_DISCOUNT',
    'POS_CASH_OUT',
    'POS_CLOSE_SESSION_FORCE',
    'POS_VIEW_ALL_SESSIONS',
    'POS_VIEW_REPORTS',
    'INVENTORY_VIEW',
    'INVENTORY_ADJUST',
    'INVENTORY_OPENING_COUNT',
    'BRANCH_SETTINGS_EDIT',
    'USERS_VIEW',
    'KDS_VIEW',
    'KDS_MARK_READY',
  ]),
});

/**
 * Has RESERVATION_SEAT, which neither cashiers nor managers get.
 */
export const waiterGrants = (branchIds: string[]): GrantMap =>
  inBranches(branchIds, [
    'POS_CREATE_ORDER',
    'TABLE_SERVICE_ATTEND',
    'CATALOG_VIEW',
    'BRANCH_VIEW',
    'RESERVATION_VIEW',
    'RESERVATION_SEAT',
    'STAFF_SHIFT_CLOCK',
  ]);

/**
 * The two KDS keys are shared with managers, but not with cashiers or waiters.
 */
export const cookGrants = (branchIds: string[]): GrantMap =>
  inBranches(branchIds, [
    'KDS_VIEW',
    'KDS_MARK_READY',
    'CATALOG_VIEW',
    'BRANCH_VIEW',
    'STAFF_SHIFT_CLOCK',
  ]);
