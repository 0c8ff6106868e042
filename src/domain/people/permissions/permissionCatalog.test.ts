/*
 * Checks where permissions are placed: the area of a single one, the order of areas and modules,
 * and the grouping of a list. One test runs over the whole set of known permissions, so a key
 * added there without an area fails here.
 */
import { permissionView } from '#demo/records/permissions';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import {
  appForPermission,
  groupBySubapp,
  groupPermissionsByModule,
  isPermissionUiExcluded,
  moduleLabel,
  moduleOrder,
  type Permission,
  sortedApps,
} from './permissionCatalog';

/**
 * The key doubles as the id, and place overrides the rest, so a test names only the fields it is
 * about.
 */
const permission = (key: string, place: Partial<Permission> = {}): Permission => ({
  id: key,
  key,
  scope: 'BRANCH_SCOPED',
  ...place,
});

// The third row has a module with an area and is still left out, because the prefix of its key
// decides first. GENERAL is known but has no area, DRONES is unknown, and the last row has no
// module: all three give none.
test.each([
  [{ key: 'POS_REFUND', module: 'POS' }, 'ventas'],
  [{ key: 'DTE_VOID', module: 'DTE' }, 'finanzas'],
  [{ key: 'SUPER_ADMIN_AUDIT_VIEW', module: 'REPORTS' }, undefined],
  [{ key: 'TENANT_DELETE', module: 'SUPER_ADMIN' }, undefined],
  [{ key: 'SOMETHING', module: 'GENERAL' }, undefined],
  [{ key: 'SOMETHING', module: 'DRONES' }, undefined],
  [{ key: 'SOMETHING' }, undefined],
])('%j belongs to the area %s', (one, app) => {
  expect(appForPermission(one)?.id).toBe(app);
});

test('every permission that a business may see has an area, and the areas their order', () => {
  const shown = Object.values(PERMISSIONS)
    .map(permissionView)
    .filter((one) => !isPermissionUiExcluded(one));
  expect(shown.filter((one) => !appForPermission(one))).toEqual([]);
  const ids = sortedApps().map(({ id }) => id);
  expect([ids[0], ids.at(-1)]).toEqual(['ventas', 'configuracion']);
});

test('a module that this version does not know shows its code, between the others', () => {
  expect(moduleLabel('DRONES')).toBe('DRONES');
  const modules = ['SUPER_ADMIN', 'DRONES', 'GENERAL', 'DTE'];
  // DRONES gets 998, which falls between 500 for GENERAL and 999 for SUPER_ADMIN.
  expect(modules.sort((a, b) => moduleOrder(a) - moduleOrder(b))).toEqual([
    'DTE',
    'GENERAL',
    'DRONES',
    'SUPER_ADMIN',
  ]);
});

test('permissions are grouped by their module, or by the area within one', () => {
  // The keys are out of order on purpose, and one module is an empty text, which must count as
  // GENERAL.
  const list = [
    permission('POS_REFUND', { module: 'POS', subapp: 'Ventas' }),
    permission('OTHER', { module: '' }),
    permission('POS_CASH_IN', { module: 'POS', subapp: 'Caja' }),
    permission('POS_APPLY_DISCOUNT', { module: 'POS' }),
  ];
  const keysOf = ({ permissions }: { permissions: Permission[] }) =>
    permissions.map(({ key }) => key);
  expect(groupPermissionsByModule(list).map((one) => [one.module, keysOf(one)])).toEqual([
    ['GENERAL', ['OTHER']],
    ['POS', ['POS_APPLY_DISCOUNT', 'POS_CASH_IN', 'POS_REFUND']],
  ]);
  expect(groupBySubapp(list).map((one) => [one.subapp, keysOf(one)])).toEqual([
    ['Caja', ['POS_CASH_IN']],
    ['Ventas', ['POS_REFUND']],
    [null, ['OTHER', 'POS_APPLY_DISCOUNT']],
  ]);
});
