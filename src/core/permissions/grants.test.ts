/*
 * Checks the permission rules from single grants up to resource levels and implied reads.
 * Enforcement is a module-wide switch that starts off, so it is turned on before each test and put
 * back at the end; otherwise nearly every refusal expected here would come out as allowed.
 */
import { RESOURCE_ACCESS, type ResourceName, resolveAccess } from './accessLevels';
import {
  hasAllPermissions,
  hasAnyPermission,
  hasPermission,
  setPermissionEnforcement,
} from './grants';
import { impliedReadPermission, impliedReadsFrom } from './impliedRead';
import { type GrantMap, PERMISSIONS, type PermissionKey } from './permissionKeys';

const { CATALOG_VIEW, INVENTORY_ADJUST, INVENTORY_TRANSFER, INVENTORY_VIEW } = PERMISSIONS;

/**
 * Grants the keys for the whole business, so the level tests need no branch.
 */
const holding = (...keys: PermissionKey[]): GrantMap =>
  Object.fromEntries(keys.map((key) => [key, { scope: 'TENANT_ONLY' }]));

beforeEach(() => setPermissionEnforcement(true));
afterAll(() => setPermissionEnforcement(false));

describe('hasPermission', () => {
  // The columns are the case, the grant, the active branch and the answer. Whatever is not
  // understood is refused: an unknown scope fails even though its branch list names the branch.
  it.each<[string, GrantMap[string], string | null, boolean]>([
    ['no grant', undefined, 'B', false],
    ['an empty entry', null, 'B', false],
    ['business-wide, no branch', { scope: 'TENANT_ONLY' }, null, true],
    ['in this branch', { scope: 'BRANCH_SCOPED', branchIds: ['A', 'B'] }, 'B', true],
    ['in another branch', { scope: 'BRANCH_SCOPED', branchIds: ['A'] }, 'B', false],
    ['in a branch, none active', { scope: 'BRANCH_SCOPED', branchIds: ['A'] }, null, false],
    ['in no branch', { scope: 'BRANCH_SCOPED' }, 'B', false],
    ['an unknown scope', { scope: 'PLATFORM', branchIds: ['B'] }, 'B', false],
  ])('%s', (_case, grant, branchId, expected) => {
    expect(hasPermission({ CATALOG_VIEW: grant }, CATALOG_VIEW, branchId)).toBe(expected);
  });

  // With no keys, all holds and any does not, as with every and some on an empty array; the switch
  // is never consulted.
  it('refuses nothing until enforcement is on, except where any of no keys is asked', () => {
    setPermissionEnforcement(false);
    expect(hasPermission({}, CATALOG_VIEW)).toBe(true);
    expect(hasAllPermissions({}, [])).toBe(true);
    expect(hasAnyPermission({}, [])).toBe(false);
  });

  it('tells any from all', () => {
    // Only one of the two keys is held at first, which is enough for any but not for all.
    const keys = [CATALOG_VIEW, INVENTORY_VIEW];
    const here = { scope: 'BRANCH_SCOPED', branchIds: ['B'] };
    expect(hasAnyPermission({ INVENTORY_VIEW: here }, keys, 'B')).toBe(true);
    expect(hasAllPermissions({ INVENTORY_VIEW: here }, keys, 'B')).toBe(false);
    expect(hasAllPermissions({ INVENTORY_VIEW: here, CATALOG_VIEW: here }, keys, 'B')).toBe(true);
  });
});

// An edit key alone gives edit without the view key. The last row shows that a key for branch
// settings does not even let its holder see the general ones.
it.each<[PermissionKey[], ResourceName, string]>([
  [[], 'catalog.product', 'hidden'],
  [['CATALOG_VIEW'], 'catalog.product', 'view'],
  [['CATALOG_EDIT_PRODUCT'], 'catalog.product', 'edit'],
  [['CATALOG_MODIFIERS_MANAGE'], 'catalog.modifier', 'edit'],
  [['CATALOG_MODIFIERS_MANAGE'], 'catalog.product', 'hidden'],
  [['BRANCH_SETTINGS_EDIT'], 'catalog.taxRate', 'edit'],
  [['BRANCH_SETTINGS_EDIT'], 'settings.general', 'hidden'],
])('a holder of %j has for %s the level %s', (keys, resource, level) => {
  expect(resolveAccess(RESOURCE_ACCESS[resource], holding(...keys))).toBe(level);
});

describe('implied reads', () => {
  // Prefixes count only at the start: the key for receiving purchase orders begins with INVENTORY_
  // and so implies the inventory view. A view key does not imply itself, and a key that no prefix
  // fits implies nothing.
  it.each<[PermissionKey, PermissionKey | undefined]>([
    ['CATALOG_VIEW', undefined],
    ['CATALOG_RECIPES_MANAGE', 'CATALOG_VIEW'],
    ['INVENTORY_RECEIVE_PURCHASE_ORDER', 'INVENTORY_VIEW'],
    ['SETTINGS_PRINTERS_CONNECT', 'SETTINGS_PRINTERS_VIEW'],
    ['SETTINGS_AUDIT_VIEW', undefined],
    ['SUPER_ADMIN_AUDIT_VIEW', undefined],
    ['ONLINE_STORE_MANAGE', undefined],
  ])('%s implies %s', (key, implied) => {
    expect(impliedReadPermission(key)).toBe(implied);
  });

  // Both chosen keys imply the same view, which is listed once, under the first of them.
  it('names the first chosen key, and skips a view that is chosen itself', () => {
    const chosen = [INVENTORY_ADJUST, INVENTORY_TRANSFER];
    expect([...impliedReadsFrom(chosen)]).toEqual([[INVENTORY_VIEW, INVENTORY_ADJUST]]);
    expect(impliedReadsFrom([...chosen, INVENTORY_VIEW]).size).toBe(0);
  });
});
