/*
 * Checks the filter over the real navigation data, then the hook and the landing path that build
 * on it. Most tests ask what a given grant map opens, with enforcement switched on for the whole
 * file. The last two put a user into the session store, because the hook and `resolveLanding` read
 * it from there. State set on that store is merged, so later steps of a test inherit what earlier
 * ones left.
 */
import { act, renderHook } from '@testing-library/react-native';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { GrantMap, PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { filterNavigation, resolveLanding, useFilteredNavigationData } from './navFilter';
import { NAVIGATION_DATA } from './navigationData';

/**
 * Grants for the whole tenant, which also pass where no branch is given.
 */
const holding = (...keys: PermissionKey[]): GrantMap =>
  Object.fromEntries(keys.map((key) => [key, { scope: 'TENANT_ONLY', branchIds: [] }]));

/**
 * Flattens the result to item paths in display order, so a test can compare it with a plain list.
 */
const visible = (grants: GrantMap, branchId?: string, mode?: string) =>
  filterNavigation(NAVIGATION_DATA, grants, branchId, mode).flatMap((app) =>
    app.sections.flatMap((section) => section.items.map((item) => item.to)),
  );

function signIn(state: Partial<CurrentUser>) {
  useCurrentUserStore.setState(state);
}

beforeEach(() => setPermissionEnforcement(true));
afterAll(() => setPermissionEnforcement(false));

it('shows apps and items by grant, without empty sections', () => {
  const [inventory, ...others] = filterNavigation(NAVIGATION_DATA, holding('INVENTORY_VIEW'));
  expect(others).toEqual([]);
  // The section for purchases is gone, as both of its items ask for other grants.
  expect(inventory?.sections.map((section) => section.label)).toEqual([
    'Stock',
    'Previsión',
    'Producción',
  ]);
  // One of the rights in the app's `anyOf` opens the app, and the single item that accepts it
  // remains.
  expect(visible(holding('POS_VIEW_REFUNDS'))).toEqual(['/pos/refunds']);
  // An item is offered only inside an app that the user may see.
  expect(visible(holding('ONLINE_ORDER_VIEW'))).toEqual(['/online/orders']);
  // The account pages in the settings app have no condition of their own, yet they stay out
  // because the app itself is closed.
  expect(visible({})).toEqual([]);
});

it('opens an app to whoever may see one of its pages, but for some that others only look into', () => {
  const pages = NAVIGATION_DATA.flatMap(({ sections }) => sections.flatMap(({ items }) => items));
  // Pairs each page with every right that would admit it and tries that right alone. The default
  // for `anyOf` covers pages with a single `permission`; pages without a condition yield no pair.
  // What remains are the pages that a right admits but whose app it doesn't open.
  const hidden = pages.flatMap(({ to, permission, anyOf = permission ? [permission] : [] }) =>
    anyOf.filter((right) => !visible(holding(right)).includes(to)).map((right) => [to, right]),
  );
  // The complete list of exceptions. `CATALOG_VIEW`, for example, admits to
  // `/inventory/production`, but the inventory app doesn't name it. A new page whose right is
  // missing from its app's `anyOf` makes this fail, and must either be added there or be listed
  // here on purpose.
  expect(hidden).toEqual([
    ['/pos/orders', 'ONLINE_ORDER_VIEW'],
    ['/pos/qr-points', 'BRANCH_SETTINGS_EDIT'],
    ['/inventory/production', 'CATALOG_VIEW'],
    ['/settings/hours', 'BRANCH_EDIT'],
    ['/settings/taxes', 'CATALOG_VIEW'],
  ]);
});

it('respects the branch of a grant and the inventory mode', () => {
  const grants = { INVENTORY_TRANSFER: { scope: 'BRANCH_SCOPED', branchIds: ['A'] } } as const;
  const transfers = ['/inventory/transfers'];
  // No mode is given, and an unknown mode doesn't hide the page.
  expect(visible(grants, 'A')).toEqual(transfers);
  expect(visible(grants, 'B')).toEqual([]);
  // A grant bound to branches doesn't hold while no branch is active.
  expect(visible(grants)).toEqual([]);
  expect(visible(grants, 'A', 'DISTRIBUTED')).toEqual(transfers);
  expect(visible(grants, 'A', 'CENTRALIZED')).toEqual([]);
});

it('stays the same list while the user sees the same, and follows a change of role', () => {
  signIn({ permissions: holding('CATALOG_VIEW'), activeBranchId: 'A' });
  const { result } = renderHook(useFilteredNavigationData);
  const before = result.current;
  // A new grant map with one more right, which changes no page. The filter does run again, but the
  // paths match and the old list is kept.
  act(() => signIn({ permissions: holding('CATALOG_VIEW', 'POS_REFUND'), timeZone: 'UTC' }));
  // `toBe` is the point here: an equal copy would not do.
  expect(result.current).toBe(before);
  act(() => signIn({ permissions: holding('KDS_VIEW') }));
  expect(result.current.map((app) => app.id)).toEqual(['kds']);
});

it('lands administrators, people without a branch and people without any app', () => {
  const user = { userType: 'TENANT_USER' } as CurrentUser['user'];
  signIn({ user, permissions: holding('KDS_VIEW', 'REPORTS_DAILY'), activeBranchId: 'A' });
  // The user may see the kitchen and the reports; the kitchen comes first in the navigation data,
  // and so does its first page.
  expect(resolveLanding()).toBe('/kds/kitchen');
  signIn({ permissions: {} });
  expect(resolveLanding()).toBe('/mi-cuenta');
  // The missing branch is checked before the pages, so the fallback for people without any app
  // isn't reached.
  signIn({ activeBranchId: null });
  expect(resolveLanding({ noBranchTo: '/branches' })).toBe('/branches');
  // There is still neither a branch nor a grant, so this also shows that the user type is checked
  // first.
  signIn({ user: { userType: 'SUPER_ADMIN' } as CurrentUser['user'] });
  expect(resolveLanding()).toBe('/platform/dashboard');
});
