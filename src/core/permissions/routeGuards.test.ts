/*
 * Runs the guards as hooks against a session written straight into the current-user store, and
 * compares the redirect each one returns. Denials are not part of that return value: an effect
 * sends them to the toast adapter, which here collects them in an array. So a case usually signs a
 * user in with chosen grants, renders a guard, and then looks at both the redirect and the toasts.
 * Permission enforcement is switched on before each test and off again after the last.
 */
import { act, renderHook } from '@testing-library/react-native';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { setPermissionEnforcement } from './grants';
import type { GrantMap, PermissionKey } from './permissionKeys';
import {
  activeBranchLostAccess,
  type GuardRedirect,
  useAppGuard,
  useAppRouteGuard,
  useRequireAnyPermission,
  useRequireAuth,
  useRequirePermission,
} from './routeGuards';

const everywhere = { scope: 'TENANT_ONLY' };
const inBranch = (...branchIds: string[]) => ({ scope: 'BRANCH_SCOPED', branchIds });

let toasts: AddToastOptions[] = [];

function signIn(permissions: GrantMap, state: Partial<CurrentUser> = {}) {
  const user = { id: 'u1', email: 'ana@kova.test', userType: 'TENANT_USER' };
  useCurrentUserStore.setState({
    user,
    permissions,
    activeBranchId: 'B',
    inventoryMode: 'CENTRALIZED',
    ...state,
  } as Partial<CurrentUser>);
}

/**
 * Unmounts before answering, so that a later signIn cannot re-render this guard and add toasts of
 * its own. The result keeps the last value rendered.
 */
function answerOf(guard: () => GuardRedirect) {
  const { result, unmount } = renderHook(guard);
  unmount();
  return result.current;
}

beforeEach(() => {
  toasts = [];
  // push returns the new length, which makes the ids t1, t2 and so on.
  setToastAdapter({ add: (options) => `t${toasts.push(options)}` });
  setPermissionEnforcement(true);
});
afterAll(() => setPermissionEnforcement(false));

it('asks for a user, then for the kind of user, then for a branch', () => {
  const guard = () => useRequirePermission('CATALOG_VIEW');
  signIn({}, { user: null });
  expect(answerOf(useRequireAuth)).toBe('/(auth)/login');
  expect(answerOf(guard)).toBe('/(auth)/login');

  // The user type is looked at before the branch: without a branch this user still goes to the app
  // entry, not to the branch choice.
  const admin = { id: 'u2', email: 'root@kova.test', userType: 'SUPER_ADMIN' };
  signIn({}, { user: admin, activeBranchId: null } as Partial<CurrentUser>);
  expect(answerOf(guard)).toBe('/(app)');

  signIn({ CATALOG_VIEW: inBranch('C') }, { activeBranchId: null });
  expect(answerOf(guard)).toBe('/(app)/select-branch');
  // The active branch is B and the only grant is for C, so the branch counts as lost. That
  // outranks the permission check, which is why no toast is expected below.
  signIn({ CATALOG_VIEW: inBranch('C') });
  expect(answerOf(guard)).toBe('/(app)/select-branch');
  expect(answerOf(useRequireAuth)).toBeNull();
  expect(toasts).toEqual([]);
});

// Grants for no branch count neither for nor against. In 'one grant here' the grant for C first
// marks the user as working elsewhere, then the one for B settles it as not lost.
it.each<[string, GrantMap, boolean]>([
  ['no grants at all', {}, false],
  ['only grants for no branch', { A: inBranch(), B: null }, false],
  ['only grants elsewhere', { A: inBranch('C'), B: inBranch() }, true],
  ['one grant here', { A: inBranch('C'), B: inBranch('B') }, false],
  ['one grant everywhere', { A: inBranch('C'), B: everywhere }, false],
])('a branch is lost only to a user who works elsewhere: %s', (_case, grants, isLost) => {
  expect(activeBranchLostAccess(grants, 'B')).toBe(isLost);
});

it('names once what is missing, and again when something else is missing', () => {
  // The tenant-wide grant keeps branch B from counting as lost. Without it the guard would answer
  // with the branch choice and raise no notice.
  signIn({ CATALOG_VIEW: inBranch('C'), USERS_VIEW: everywhere });
  const initialProps: { key: PermissionKey } = { key: 'CATALOG_VIEW' };
  const guard = ({ key }: typeof initialProps) => useRequirePermission(key);
  const { result, rerender } = renderHook(guard, { initialProps });
  expect(result.current).toBe('/(app)');
  // This render builds a new denial object with the same mode and keys, which must not raise a
  // second toast.
  rerender({ key: 'CATALOG_VIEW' });
  expect(toasts).toEqual([
    {
      title: 'No tenés permiso para ver esto',
      description: 'Te falta el permiso "CATALOG_VIEW".',
      color: 'warning',
      dedupeKey: 'guard-denied:all:CATALOG_VIEW',
    },
  ]);
  rerender({ key: 'KDS_VIEW' });
  expect(toasts[1]?.dedupeKey).toBe('guard-denied:all:KDS_VIEW');

  // The hook is still mounted and subscribed to the store, so the change has to happen inside act.
  // The denial disappears, and that adds no notice.
  act(() => signIn({ KDS_VIEW: everywhere }));
  expect(result.current).toBeNull();
  expect(toasts).toHaveLength(2);
});

it('accepts any of several permissions', () => {
  signIn({ GIFT_CARD_REDEEM: everywhere });
  expect(
    answerOf(() => useRequireAnyPermission(['GIFT_CARD_ISSUE', 'GIFT_CARD_REDEEM'])),
  ).toBeNull();
  expect(answerOf(() => useRequireAnyPermission(['GIFT_CARD_ISSUE', 'GIFT_CARD_VOID']))).toBe(
    '/(app)',
  );
  // An empty list refuses as well. Its notice has no description, because there is no key to name.
  expect(answerOf(() => useRequireAnyPermission([]))).toBe('/(app)');
  // This guard refuses without a toast, so the list below holds only the two refusals of
  // useRequireAnyPermission.
  expect(answerOf(() => useAppGuard({ anyOf: ['GIFT_CARD_VOID'] }))).toBe('/(app)');
  expect(toasts.map((toast) => [toast.dedupeKey, toast.description])).toEqual([
    [
      'guard-denied:any:GIFT_CARD_ISSUE,GIFT_CARD_VOID',
      'Necesitás alguno de estos permisos: "GIFT_CARD_ISSUE", "GIFT_CARD_VOID".',
    ],
    ['guard-denied:any:', undefined],
  ]);
});

it('guards an app by what navigation shows, and blames permissions only when they are missing', () => {
  signIn({ USERS_VIEW: everywhere, INVENTORY_TRANSFER: everywhere });
  expect(answerOf(() => useAppRouteGuard('/team'))).toBeNull();
  // Both this path and the next are refused because navigation does not show them, yet neither
  // refusal comes down to a missing permission, so the toasts stay empty.
  expect(answerOf(() => useAppRouteGuard('/inventory'))).toBe('/(app)');
  expect(answerOf(() => useAppRouteGuard('/nowhere'))).toBe('/(app)');
  expect(toasts).toEqual([]);
  expect(answerOf(() => useAppRouteGuard('/home'))).toBe('/(app)');
  expect(toasts.map((toast) => toast.dedupeKey)).toEqual(['guard-denied:all:DASHBOARD_VIEW']);
});
