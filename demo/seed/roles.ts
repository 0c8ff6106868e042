/*
 * Defines the roles that a business starts with and tells by what type a person who holds some of
 * them is known. `addRoles` stores each role under an id made from its name and its business, and
 * `typeOf` and `isCourierRole` later recognise it by that id. Roles with other ids are judged by
 * their permissions.
 */
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import { USER_TYPE_LABELS } from '@/domain/people/userTypes';
import { idOf } from '../engine/ids';
import type { Role } from '../records/people';
import { put, type State } from '../state';
import { PLATFORM, RESTAURANT } from './businesses';

const everyKey = Object.values(PERMISSIONS);
/**
 * The prefix splits all keys in two: the owner's role gets those without it, the platform's role
 * those with it. A new key joins one of the two by its name alone.
 */
const isOfPlatform = (key: PermissionKey) => key.startsWith('SUPER_ADMIN_');

/**
 * `MANAGER` spreads this list, so a right added or removed here changes for the Encargado too.
 */
const CASHIER: PermissionKey[] = [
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
];

/** Runs the branch and approves most of what others may not do, though no prices by hand. */
const MANAGER: PermissionKey[] = [
  ...CASHIER,
  'DASHBOARD_VIEW',
  'REPORTS_DAILY',
  'STAFF_SHIFT_MANAGE',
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
];

/**
 * Takes orders and seats guests, but has no right to open a till session. `RESERVATION_SEAT` is in
 * neither the cashier's nor the manager's list.
 */
const WAITER: PermissionKey[] = [
  'POS_CREATE_ORDER',
  'TABLE_SERVICE_ATTEND',
  'CATALOG_VIEW',
  'BRANCH_VIEW',
  'RESERVATION_VIEW',
  'RESERVATION_SEAT',
  'STAFF_SHIFT_CLOCK',
];

const COOK: PermissionKey[] = [
  'KDS_VIEW',
  'KDS_MARK_READY',
  'CATALOG_VIEW',
  'BRANCH_VIEW',
  'STAFF_SHIFT_CLOCK',
];

const COURIER: PermissionKey[] = ['DELIVERY_UPDATE_STATUS', 'BRANCH_VIEW', 'STAFF_SHIFT_CLOCK'];

type SampleRole = Pick<Role, 'name' | 'scope' | 'hierarchyLevel' | 'colorHex' | 'permissions'>;

/**
 * Names are part of the ids and are repeated in `USER_TYPES`. A name changed only here would give
 * the role another id, and `typeOf` would fall back to judging it by its rights.
 */
const SAMPLE_ROLES: SampleRole[] = [
  {
    name: 'Dueño',
    scope: 'TENANT',
    hierarchyLevel: 100,
    colorHex: null,
    permissions: everyKey.filter((key) => !isOfPlatform(key)),
  },
  {
    name: 'Encargado',
    scope: 'BRANCH',
    hierarchyLevel: 60,
    colorHex: '#8B5CF6',
    permissions: MANAGER,
  },
  {
    name: 'Caja',
    scope: 'BRANCH',
    hierarchyLevel: 30,
    colorHex: '#10B981',
    permissions: CASHIER,
  },
  {
    name: 'Garzón',
    scope: 'BRANCH',
    hierarchyLevel: 20,
    colorHex: '#F59E0B',
    permissions: WAITER,
  },
  {
    name: 'Cocina',
    scope: 'BRANCH',
    hierarchyLevel: 20,
    colorHex: '#3B82F6',
    permissions: COOK,
  },
  {
    name: 'Repartidor',
    scope: 'BRANCH',
    hierarchyLevel: 10,
    colorHex: '#EC4899',
    permissions: COURIER,
  },
];

/**
 * The business is part of the id, so Caja of the restaurant and Caja of the café are two roles.
 * Without a second argument the restaurant is meant.
 */
export const roleId = (name: string, tenantId: string = RESTAURANT): string =>
  idOf(`role ${name} ${tenantId}`);

/** Whoever has it is offered deliveries, whatever the business calls it. */
export const isCourierRole = ({ id, tenantId }: Role): boolean =>
  id === roleId('Repartidor', tenantId);

/** What people are called who hold one of the roles that every business has. */
const USER_TYPES: Readonly<Record<string, string>> = {
  Plataforma: 'SUPER_ADMIN',
  Dueño: 'ADMIN',
  Encargado: 'BRANCH_MANAGER',
  Caja: 'CASHIER',
  Garzón: 'WAITER',
  Cocina: 'COOK',
  Repartidor: 'RIDER',
};

/** In the other roles, the highest of these rights tells. */
const TYPES_BY_RIGHT: readonly [PermissionKey, string][] = [
  ['BRANCH_SETTINGS_EDIT', 'MANAGER'],
  ['POS_OPEN_SESSION', 'CASHIER'],
  ['POS_CREATE_ORDER', 'WAITER'],
  ['KDS_VIEW', 'COOK'],
];

function typeOf({ id, tenantId, permissions }: Role): string | undefined {
  // Compares ids, not the `name` of the role, so a sample role that was renamed later is still
  // recognised.
  const known = Object.keys(USER_TYPES).find((name) => id === roleId(name, tenantId));
  if (known) return USER_TYPES[known];
  // The first right found decides, so the order of the list matters: a role with both
  // `POS_CREATE_ORDER` and `KDS_VIEW` counts as WAITER, not COOK. With none of the four the result
  // is undefined.
  return TYPES_BY_RIGHT.find(([right]) => permissions.includes(right))?.[1];
}

/**
 * What somebody is called who holds these roles: by the highest, with which that list begins. Those who neither sell
 * nor cook work in the office.
 */
export function userTypeOf(roles: readonly Role[]): string {
  // May hold undefined for roles that tell nothing; these match no label below.
  const types = roles.map(typeOf);
  // The order of the labels decides, not that of the roles passed in. MANAGER is the answer for an
  // empty list, for roles that tell nothing, and for a type that has no label.
  return Object.keys(USER_TYPE_LABELS).find((type) => types.includes(type)) ?? 'MANAGER';
}

/**
 * Kept apart from `SAMPLE_ROLES` so that no ordinary business receives the platform's rights.
 */
const PLATFORM_ROLE: SampleRole = {
  name: 'Plataforma',
  scope: 'TENANT',
  hierarchyLevel: 100,
  colorHex: null,
  permissions: everyKey.filter(isOfPlatform),
};

/** What every business starts with. */
export function addRoles(state: State, tenantId: string): void {
  // The platform gets its single role, any other business the six samples. The ids are derived, so
  // running this twice for one business yields the same ids again.
  for (const role of tenantId === PLATFORM ? [PLATFORM_ROLE] : SAMPLE_ROLES) {
    // Only the roles of scope TENANT, Dueño and Plataforma, become system roles; those of a branch
    // do not.
    put(state.roles, {
      ...role,
      id: roleId(role.name, tenantId),
      tenantId,
      description: null,
      isSystem: role.scope === 'TENANT',
      deletedAt: null,
    });
  }
}
