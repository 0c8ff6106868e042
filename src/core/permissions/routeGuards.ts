/*
 * Works out from the current-user store where a guarded screen should send its user, with null
 * meaning that they may stay. A base redirect is settled first: login, app entry or branch choice.
 * Only when it is null does a refusal by permission or navigation count, and that one leads to the
 * app entry. Most refusals also pass a denial to a shared notifier, which raises a toast from an
 * effect after the render. Nothing here navigates; the caller has to act on the returned route.
 */
import { useEffect, useEffectEvent } from 'react';
import { describePermissionDenial, type PermissionDenial } from '@/core/errors/permissionDenial';
import { isGateAllowed, useFilteredNavigationData } from '@/core/navigation/navFilter';
import { NAVIGATION_DATA, type NavApp } from '@/core/navigation/navigationData';
import { REPORTS, type ReportName } from '@/core/navigation/reports';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { hasAnyPermission, isPermissionEnforcementEnabled, useCan, useCanAny } from './grants';
import type { GrantMap, PermissionKey } from './permissionKeys';

const LOGIN = '/(auth)/login';
const APP_ENTRY = '/(app)';
const BRANCH_SELECTION = '/(app)/select-branch';

/** The route that a guard sends the user to, or null when they may stay. */
export type GuardRedirect = typeof LOGIN | typeof APP_ENTRY | typeof BRANCH_SELECTION | null;

/**
 * With mode 'any' one of the missing keys would have been enough. The guards here use 'all' with a
 * single key.
 */
type GuardDenial = { missing: readonly PermissionKey[]; mode: PermissionDenial['mode'] };

/**
 * Asks for a user only, so it lets people stay who have yet to choose a branch.
 */
export const useRequireAuth = (): GuardRedirect =>
  useCurrentUserStore((state) => (state.user ? null : LOGIN));

/** What every guard asks first: who is it, and in which branch do they work? */
export const useRequireBranch = () => useCurrentUserStore(baseRedirect);

export function useRequirePermission(key: PermissionKey): GuardRedirect {
  const base = useRequireBranch();
  // The hook stands before base in the condition on purpose: the other way round, && would skip it
  // whenever a base redirect exists, and React needs the same hooks in each render.
  const isRefused = !useCan(key) && !base;
  useNotifyDenial(isRefused ? { missing: [key], mode: 'all' } : null);
  return isRefused ? APP_ENTRY : base;
}

export function useRequireAnyPermission(keys: readonly PermissionKey[]): GuardRedirect {
  const base = useRequireBranch();
  const isRefused = !useCanAny(keys) && !base;
  useNotifyDenial(isRefused ? { missing: keys, mode: 'any' } : null);
  return isRefused ? APP_ENTRY : base;
}

export const useRequireReport = (name: ReportName): GuardRedirect =>
  useRequirePermission(REPORTS[name].right);

/**
 * Navigation alone decides here. Grants and branch are read only to find out whether a missing
 * permission explains the refusal.
 */
export function useAppRouteGuard(basePath: string): GuardRedirect {
  const base = useRequireBranch();
  const apps = useFilteredNavigationData();
  const grants = useCurrentUserStore((state) => state.permissions);
  const branchId = useCurrentUserStore((state) => state.activeBranchId);
  const redirect = appRouteGuardDecision(base, apps, basePath);
  useNotifyDenial(redirect && !base ? appPermissionDenial(basePath, grants, branchId) : null);
  return redirect;
}

/** The silent guard: it redirects without naming what is missing. */
export function useAppGuard({
  permission,
  anyOf,
}: {
  permission?: PermissionKey;
  anyOf?: readonly PermissionKey[];
}): GuardRedirect {
  const base = useRequireBranch();
  const isAllowed = useCurrentUserStore((state) =>
    isGateAllowed(
      { permission, anyOf },
      { perms: state.permissions, branchId: state.activeBranchId },
    ),
  );
  // The base redirect wins even where the gate would allow the app.
  return base ?? (isAllowed ? null : APP_ENTRY);
}

/** Says once per denial what is missing. A second guard with the same denial replaces the notice. */
export function useNotifyDenial(denial: GuardDenial | null) {
  // Denial objects are new in each render, so the effect compares this text instead, for example
  // 'any:GIFT_CARD_ISSUE,GIFT_CARD_VOID'. The same keys in another order count as another denial.
  const identity = denial && `${denial.mode}:${denial.missing.join(',')}`;
  // An effect event reads the latest denial without being a dependency, so a new but equal object
  // does not run the effect again.
  const notify = useEffectEvent(() => {
    if (!denial) return;
    const { missing, mode } = denial;
    addToast({
      ...describePermissionDenial({
        required: missing,
        missing,
        mode,
        action: 'read',
        branchScoped: true,
      }),
      color: 'warning',
      dedupeKey: `guard-denied:${identity}`,
    });
  });
  useEffect(() => {
    // Without a denial the identity is null and nothing is said. A denial that goes away and comes
    // back is announced again. An empty key list still gives 'any:', which is truthy and notifies.
    if (identity) notify();
  }, [identity]);
}

export function appRouteGuardDecision(
  base: GuardRedirect,
  visibleApps: readonly NavApp[],
  basePath: string,
): GuardRedirect {
  if (base) return base;
  // Paths have to be equal: a path below an app's basePath does not match and leads to the app
  // entry.
  return visibleApps.some((app) => app.basePath === basePath) ? null : APP_ENTRY;
}

/** Null when the app is hidden for another reason than permissions, such as the inventory mode. */
export function appPermissionDenial(
  basePath: string,
  grants: GrantMap,
  branchId?: string | null,
): GuardDenial | null {
  const app = NAVIGATION_DATA.find((candidate) => candidate.basePath === basePath);
  // anyOf takes precedence over permission, even when it is an empty list. An unknown path or an
  // app without either ends with no keys and therefore no denial.
  const missing = app?.anyOf ?? (app?.permission ? [app.permission] : []);
  if (missing.length === 0 || hasAnyPermission(grants, missing, branchId)) return null;
  return { missing, mode: app?.anyOf ? 'any' : 'all' };
}

/** Whether the user works only in other branches. Without any grant at all, no branch is lost. */
export function activeBranchLostAccess(grants: GrantMap, branchId: string): boolean {
  // While enforcement is off, grants say nothing about where somebody works, so no branch is lost.
  if (!isPermissionEnforcementEnabled()) return false;
  let worksElsewhere = false;
  for (const grant of Object.values(grants)) {
    // One tenant-wide grant covers the branch whatever the other grants say, so the loop can stop.
    if (grant?.scope === 'TENANT_ONLY') return false;
    if (grant?.scope !== 'BRANCH_SCOPED' || !grant.branchIds?.length) continue;
    // A grant for this branch settles it at once, while one for other branches is only noted,
    // since a later grant may still include this one.
    if (grant.branchIds.includes(branchId)) return false;
    worksElsewhere = true;
  }
  return worksElsewhere;
}

/**
 * The order matters: a super admin without an active branch would otherwise be sent to choose one,
 * and the branch checks make sense only for a known user.
 */
function baseRedirect({ user, activeBranchId, permissions }: CurrentUser): GuardRedirect {
  if (!user) return LOGIN;
  if (user.userType === 'SUPER_ADMIN') return APP_ENTRY;
  if (!activeBranchId || activeBranchLostAccess(permissions, activeBranchId)) {
    return BRANCH_SELECTION;
  }
  return null;
}
